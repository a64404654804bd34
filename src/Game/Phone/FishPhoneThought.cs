/*
 * Does nothing when called: Open ignores its id, even null, and returns at once.
 */
namespace Game;
static class FishPhoneThought { public static void Open(string id) { } }
