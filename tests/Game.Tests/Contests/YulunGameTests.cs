/*
 * Plays the opinion game from code and checks its outcome. A turn is DealCards, then PlaceTopCard
 * until TopCard is null, then RunTurn; the tests differ in which box they choose and in what they
 * do between these steps. The larger simulations take their cards from the real tables through
 * Story, while the rule tests build a few cards with Card and With, so that one rule decides the
 * result. Seeded generators make the runs repeatable. The city and the ranking are tested on their
 * own, without a game.
 */
using System.Text.Json;
using Data;

namespace Game.Tests;

/// <summary>The rules of the opinion game, without its board.</summary>
public class YulunGameTests
{
    /// <summary>
    /// Static, because xUnit makes a new instance of the class for each test; Lazy then loads the
    /// tables once, when the first test with real cards asks for them.
    /// </summary>
    static readonly Lazy<DataManager> tables = new(() => { var data = new DataManager(); data.LoadNow(); return data; });
    /// <summary>
    /// The format D writes the number of the enum value instead of its name.
    /// </summary>
    static IReadOnlyDictionary<string, DATA43> Story(NewsSource source) => tables.Value.GetYulunNewsInfo("110004", $"{source:D}");

    /// <summary>
    /// A card belongs in Spread if spreading it has an effect of a kind other than "0", and in Hush
    /// otherwise.
    /// </summary>
    static YulunBox Right(YulunNewsInfo card) =>
        YulunNews.EffectOf(card.News, YulunBox.Spread).Kind != "0" ? YulunBox.Spread : YulunBox.Hush;
    /// <summary>
    /// Negating works only while Spread and Hush have opposite numbers, so keep that when changing
    /// the enum.
    /// </summary>
    static YulunBox Wrong(YulunNewsInfo card) => (YulunBox)(-(int)Right(card));

    // --- a thousand games with the real cards ------------------------------------------------------------------

    /// <summary>Number of turns in each game that was won, in ascending order.</summary>
    static List<int> Play(Func<YulunNewsInfo, Random, YulunBox> sort)
    {
        var won = new List<int>();
        for (var seed = 0; seed < 1000; seed++)
        {
            // The player draws from a generator of their own, so a choice doesn't use up a number
            // that the game would have drawn.
            var (game, hand, turn) = (new YulunGame(Story, new Random(seed)), new Random(-seed), 0);
            // Turn goes up after RunTurn, so a game won in its first turn counts as 1.
            for (; !game.IsWon && !game.IsLost; turn++)
            {
                game.DealCards();
                while (game.TopCard is { } card) game.PlaceTopCard(sort(card, hand));
                game.RunTurn();
            }
            // Lost games leave no entry, so the length of the list is the number of wins in a
            // thousand.
            if (game.IsWon) won.Add(turn);
        }
        // Once sorted, the first entry is the quickest win, the last the slowest, and the middle
        // one the median.
        won.Sort();
        return won;
    }

    [Fact]
    public void Good_sorting_wins_in_time_and_guessing_does_not()
    {
        // Next(10) gives 0 to 9, so ofTen = 2 misplaces about two cards in ten and 0 misplaces
        // none. The local name hides the method Wrong, which is why that one is called with its
        // class name.
        List<int> Wrong(int ofTen) => Play((card, hand) => hand.Next(10) < ofTen ? YulunGameTests.Wrong(card) : Right(card));

        var right = Wrong(0);
        Assert.Equal(1000, right.Count);
        Assert.InRange(right[0], 9, 13);
        Assert.InRange(right[^1], 9, 13);

        var hasty = Wrong(2);
        // With a fifth of the cards misplaced, at most five games in a thousand may be lost.
        Assert.InRange(hasty.Count, 995, 1000);
        Assert.InRange(hasty[hasty.Count / 2], 12, 14);

        // Five in ten is pure guessing, which may win at most 350 games. Using one box for
        // everything may not win any.
        Assert.InRange(Wrong(5).Count, 0, 350);
        Assert.Empty(Play((_, _) => YulunBox.Spread));
        Assert.Empty(Play((_, _) => YulunBox.Hush));
    }

    /// <summary>Helen will speak of the woman who fell, and her newspaper of her money, so both cards have to come.</summary>
    [Fact]
    public void A_player_who_wins_soon_has_met_what_the_story_needs()
    {
        const uint sheFell = 4300022, herMoney = 4300026, whoFell = 4300019;
        for (var seed = 0; seed < 200; seed++)
        {
            var (game, met) = (new YulunGame(Story, new Random(seed)), new List<uint>());
            // IsLost isn't asked, because the test above expects a win for these seeds when the
            // cards are placed right.
            while (!game.IsWon)
            {
                game.DealCards();
                // Reversed so that the IDs stand in the order in which the player meets them, also
                // within one hand; the comparison of positions below depends on it.
                met.AddRange(game.Cards.Select(card => card.News.ID).Reverse());     // the last card lies on top
                while (game.TopCard is { } card) game.PlaceTopCard(Right(card));
                game.RunTurn();
            }
            Assert.Contains(herMoney, met);
            // IndexOf gives -1 for a card that never came, and then the range fails: a missing
            // sheFell is below 0, and a missing whoFell makes the upper end -2. If whoFell is at
            // 9, sheFell must be at 0 to 8.
            Assert.InRange(met.IndexOf(sheFell), 0, met.IndexOf(whoFell) - 1);
        }
    }

    /// <summary>A hushed question always comes back later; one that may spread doesn't.</summary>
    [Fact]
    public void What_is_hushed_comes_back()
    {
        foreach (var box in new[] { YulunBox.Hush, YulunBox.Spread })
        {
            var (game, back) = (new YulunGame(Story, new Random(1)), new HashSet<YulunNewsInfo>());
            // One box for everything doesn't win with this seed, as the first test shows, so the
            // loop ends with a loss.
            while (!game.IsLost)
            {
                game.DealCards();
                // Gathered over the whole game and before placing, while the hand is still
                // complete.
                back.UnionWith(game.Cards.Where(card => card.UpsetsInBothBoxes));
                while (game.TopCard is not null) game.PlaceTopCard(box);
                // Asked when the hand has been placed and the turn hasn't run, so Calms is checked
                // for cards that lie in the box under test. Cards from earlier turns are checked
                // again.
                Assert.DoesNotContain(back, card => card.Calms);
                game.RunTurn();
            }
            // Hushing must have brought back at least one such card, spreading none at all.
            Assert.Equal(box == YulunBox.Hush, back.Count > 0);
        }
    }

    [Theory]
    [InlineData(YulunBox.Spread, "spread")]
    [InlineData(YulunBox.Hush, "hush")]
    [InlineData(YulunBox.None, "posters")]      // each card where it belongs
    public void A_player_who_loses_learns_why(YulunBox box, string lesson)
    {
        var game = new YulunGame(Story, new Random(1));
        // A fixed number of turns, whatever IsWon and IsLost say. No posters are ever added, so
        // that is the mistake left to name when each card is placed right.
        for (var turn = 0; turn < 12; turn++)
        {
            game.DealCards();
            while (game.TopCard is { } card) game.PlaceTopCard(box == YulunBox.None ? Right(card) : box);
            game.RunTurn();
        }
        // Only the last twenty characters are compared, so the message may begin differently from
        // the lesson. Both texts need at least that length, or the range throws.
        Assert.Equal(I18N.Say("^yulun_lesson_" + lesson)[^20..], I18N.Say(game.WorstMistake)[^20..]);
    }

    [Fact]
    public void A_player_who_sorts_wrongly_can_be_told_after_the_turn()
    {
        var game = new YulunGame(Story, new Random(1));
        // Plays one whole turn of the same game, so the second call shows that a mistake isn't
        // carried over from the turn before.
        string Sort(Func<YulunNewsInfo, YulunBox> box)
        {
            game.DealCards();
            while (game.TopCard is { } card) game.PlaceTopCard(box(card));
            game.RunTurn();
            return game.LastTurnMistake;
        }
        Assert.NotEqual("", Sort(card => Right(card) == YulunBox.Hush ? YulunBox.Spread : YulunBox.Hush));
        Assert.Equal("", Sort(Right));
    }

    /// <summary>Also if the player leaves after every turn.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Twelve_turns_bring_no_card_twice(bool leaves)
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var (game, dealt) = (new YulunGame(Story, new Random(seed)), new List<DATA43>());
            for (var turn = 0; turn < 12; turn++)
            {
                // The new game gets another seed and only the saved state, so that state must
                // itself hold which cards have already come.
                if (leaves) game = new(Story, new Random(seed + turn), game.State);
                game.DealCards();
                // The table rows are collected, not the cards around them, so that hands from
                // games built anew can be compared.
                dealt.AddRange(game.Cards.Select(card => card.News));
                while (game.TopCard is { } card) game.PlaceTopCard(Right(card));
                game.RunTurn();
            }
            Assert.Distinct(dealt);
        }
    }

    /// <summary>Leaving doesn't change the cards, nor how a story continues.</summary>
    [Fact]
    public void A_player_who_leaves_while_sorting_finds_the_cards_as_they_lay()
    {
        // The serializer skips fields unless told otherwise, and a state compared without them
        // could seem equal when it isn't.
        static string Written(YulunGame game) =>
            JsonSerializer.Serialize(game.State, new JsonSerializerOptions { IncludeFields = true });
        var game = new YulunGame(Story, new Random(1));
        for (var turn = 0; turn < 12; turn++)
        {
            game.DealCards();
            game.AddPosters(2);
            game.PlaceTopCard(Right(game.TopCard!));
            // The wrong card is placed last, so it is the one that Finish takes back.
            game.PlaceTopCard(Wrong(game.TopCard!));
            game.AddPosters(1);
            var again = new YulunGame(Story, saved: game.State);
            // Of ten posters two went on the first card and one on the third, which leaves 7. This
            // holds in each of the twelve turns, so the posters must be free again after RunTurn.
            Assert.Equal((true, 7), (again.IsDealt, again.FreePosters));
            // Completes the turn in the same way for both games. The state is written before
            // RunTurn, with the cards as sorted; afterwards only the news memories are compared,
            // because the restored game got no seeded generator.
            string[] Finish(YulunGame game)
            {
                game.TakeBack(game.Placed[^1]);
                while (game.TopCard is { } card) game.PlaceTopCard(Right(card));
                var sorted = Written(game);
                game.RunTurn();
                return [sorted, .. game.State.news.Select(memory => string.Join(' ', memory))];
            }
            // The first game goes on into the next turn; the restored one is dropped after the
            // comparison.
            Assert.Equal(Finish(game), Finish(again));
        }
    }

    /// <summary>
    /// Each entry spoils one thing in a state, such as a negative time, a headline that stands
    /// twice or a dealt card that doesn't exist. The key is the name shown when the test fails.
    /// </summary>
    static readonly Dictionary<string, Action<YulunState>> damages = new()
    {
        ["time"] = state => state.time = -1, ["cities"] = state => state.calm = [1], ["list"] = state => state.headlines[0] = state.headlines[1],
        ["dealt"] = state => (state.dealt, state.sorted) = (["x"], [[0, 0, 0]]), ["sorted"] = state => state.sorted = [[0, 0, 0]],
        ["groups"] = state => state.strength[2] = 9, ["source"] = state => state.news[0] = null!, ["card"] = state => state.news[3][0] = null!,
    };

    [Fact]
    public void A_damaged_game_begins_anew()
    {
        var game = new YulunGame(Story, new Random(1));
        game.DealCards();
        while (game.TopCard is not null) game.PlaceTopCard(YulunBox.Spread);
        // A turn has to be over before the damage is done: the time must differ from that of a new
        // game, or GoesOn couldn't tell the two apart.
        game.RunTurn();
        // Joins the names of the damages that were accepted, so a failure says which ones.
        Assert.Equal("", string.Join(' ', damages.Where(damage => GoesOn(damage.Value)).Select(damage => damage.Key)));
        // An unharmed state has to go on, or the line above would pass even if no state were ever
        // accepted. Coming last, it also shows that the damages didn't reach the game itself.
        Assert.True(GoesOn(_ => { }));

        // A refused state gives a new game with its starting time, so an equal Time means that the
        // state was taken over.
        bool GoesOn(Action<YulunState> damage)
        {
            var state = game.State;
            damage(state);
            return new YulunGame(Story, saved: state).Time == game.Time;
        }
    }

    // --- one city ----------------------------------------------------------------------------------------------

    [Theory]
    // 0.4 of the 500 who weren't listening, a third of them from the upset ones.
    [InlineData(true, 0, 0, 0.1f, 0.4f, 300, 174)]
    [InlineData(true, 5, 0, 0.1f, 0.4f, 350, 157)]          // five posters: a quarter more
    [InlineData(true, 0, 15, 0.1f, 0.4f, 550, 174)]         // groups at their loudest
    [InlineData(false, 0, 0, 0.1f, 0.4f, 64, 430)]
    [InlineData(false, 10, 0, 0.1f, 0.4f, 79, 415)]         // posters soften it
    [InlineData(false, 0, 15, 0.1f, 0.4f, 114, 430)]
    [InlineData(true, 10, 30, 0.5f, 0.1f, 1000, 0)]         // no inhabitant is counted twice
    [InlineData(false, 0, 30, 0.6f, 0.3f, 1000, 0)]         // groups can win people over with a card that upsets others
    public void A_city_reads_a_card(bool calms, int posters, int noise, float calm, float upset, int calmThen, int upsetThen)
    {
        // The two shares are of 1000 inhabitants: 0.1 and 0.4 make 100 calm and 400 upset, and
        // leave 500. A calming card without posters wins 0.4 of those, so 100 + 200 = 300; with
        // five posters it is 100 + 250 = 350.
        var city = new YulunCity("phax", 1000, calm, upset);
        // With the luck of the groups fixed, each row has one exact result.
        city.ReadCard(calms, posters, noise, groupLuck: 5);
        // The city counts in fractions of people, so they are rounded before comparing.
        Assert.Equal((calmThen, upsetThen), ((int)MathF.Round(city.CalmPeople), (int)MathF.Round(city.UpsetPeople)));
    }

    // --- cards -------------------------------------------------------------------------------------------------

    static DATA43 Card(uint id, string up = "0;1", string down = "0;0", float level = 0, int group = -1, int box = 0) =>
        new() { ID = id, up = up, down = down, newslv = level, city = "phax", penzitype = group, chufa = box };

    /// <summary>
    /// The cards come from one source, and the other sources give an empty map, not null. Cards are
    /// keyed by ID, so two with the same ID throw.
    /// </summary>
    static YulunGame With(NewsSource type, params DATA43[] cards) =>
        new(asked => asked == type ? cards.ToDictionary(card => card.ID.ToString()) : new Dictionary<string, DATA43>(), new Random(1));

    /// <summary>
    /// Deals without placing or running a turn, so the calm of the country stays as it is. Called
    /// again, it gives the next hand.
    /// </summary>
    static string Dealt(YulunGame game)
    {
        game.DealCards();
        return string.Join(' ', game.Cards.Select(card => card.News.ID));
    }

    /// <summary>
    /// Deals until a card comes. A new country is 12 percent calm, so its cards are of tier 2, and come only in some turns.
    /// </summary>
    static string DealtAtLast(YulunGame game)
    {
        // A card may stay away by chance, so thirty deals without one are taken to mean that it
        // won't come.
        for (var i = 0; i < 30; i++) if (Dealt(game) is not "" and var cards) return cards;
        return "";
    }

    [Fact]
    public void A_story_waits_until_the_country_is_calm_enough()
    {
        Assert.Equal("1", DealtAtLast(With(NewsSource.Vorla, Card(1, level: 1))));
        // Card 1 leads to card 2 from either box, so only the level of 3 can hold card 2 back.
        var game = With(NewsSource.Vorla, Card(1, "2;1", "2;0", 1), Card(2, level: 3));
        DealtAtLast(game);
        game.PlaceTopCard(YulunBox.Spread);
        Assert.Equal("", DealtAtLast(game));
    }

    [Theory]
    [InlineData(YulunBox.Spread, YulunBox.None, "2")]
    [InlineData(YulunBox.Hush, YulunBox.None, "3")]
    [InlineData(YulunBox.Spread, YulunBox.Hush, "3")]       // taken back, and placed again
    public void The_box_decides_how_a_story_goes_on(YulunBox first, YulunBox then, string next)
    {
        // Spread reads up and Hush reads down, and the number before the semicolon is the card
        // that follows: "2;1" leads to 2, "3;0" to 3.
        var game = With(NewsSource.Cities, Card(1, "2;1", "3;0", 1), Card(2, level: 1.5f), Card(3, level: 1.5f));
        DealtAtLast(game);
        game.PlaceTopCard(first);
        if (then != YulunBox.None)
        {
            // The first choice must leave no trace, so only the second box counts. No turn runs in
            // between: placing alone decides how the story goes on.
            game.TakeBack(game.Placed[0]);
            game.PlaceTopCard(then);
        }
        Assert.Equal(next, DealtAtLast(game));
    }

    [Fact]
    public void Everyday_news_come_again_when_few_are_left()
    {
        var game = With(NewsSource.Everyday, [.. Enumerable.Range(1, 12).Select(id => Card((uint)id))]);
        string[] first = Dealt(game).Split(' '), second = Dealt(game).Split(' '), third = Dealt(game).Split(' ');
        // Ten of the twelve cards are gone after two hands. The third needs five and finds two new
        // ones, so at least three must come again.
        Assert.Equal(10, first.Union(second).Count());
        Assert.Equal(5, third.Length);
    }

    [Fact]
    public void A_card_taken_back_calls_no_group_and_frees_its_posters_and_those_of_the_card_it_covers()
    {
        var game = With(NewsSource.Everyday, Card(1, group: 2, box: 1), Card(2, group: 2, box: 1));
        game.DealCards();
        game.AddPosters(3);
        game.PlaceTopCard(YulunBox.Spread);
        game.AddPosters(4);
        game.AddPosters(9);       // more posters than there are
        // Ten less 3 and 4 leaves 3. Asking for 9 then changes nothing; the remaining 3 aren't
        // used up instead.
        Assert.Equal((3, 4), (game.FreePosters, game.TopCard!.Posters));
        game.TakeBack(game.Placed[0]);
        // The 3 posters of the card taken back and the 4 of the card it covers return to the 3
        // that were free.
        Assert.Equal((10, 0, 0), (game.FreePosters, game.Cards[0].Posters, game.Cards[1].Posters));
        game.PlaceTopCard(YulunBox.Hush);
        game.PlaceTopCard(YulunBox.Spread);
        game.RunTurn();
        // Group 2 is called by a spread card. One card ends in Hush and one in Spread, so its
        // strength is 1, and the spreading that was undone doesn't count.
        Assert.Equal([0, 0, 1, 0, 0, 0], game.Strength);
    }

    [Fact]
    public void A_group_grows_to_five_and_a_day_has_gone_at_midnight()
    {
        var game = With(NewsSource.Everyday, Card(1, group: 5, box: -1), Card(2, group: 5, box: -1));
        var days = new List<(int Left, long Hour)>();
        for (var turn = 0; turn < 4; turn++)
        {
            game.DealCards();
            while (game.TopCard is not null) game.PlaceTopCard(YulunBox.Hush);
            game.RunTurn();
            // Time is in seconds, so this is the hour of the day. A turn lasts eight hours, and
            // the third one reaches hour 0, where DaysLeft falls from 7 to 6.
            days.Add((game.DaysLeft, game.Time / 3600 % 24));
        }
        Assert.Equal([(7, 8), (7, 16), (6, 0), (6, 8)], days);
        // Two hushed cards a turn would call the group more than five times in four turns, but its
        // strength stops at the maximum.
        Assert.Equal(YulunGame.MaxStrength, game.Strength[5]);
    }

    // --- the list ----------------------------------------------------------------------------------------------

    [Fact]
    public void The_article_sinks_and_rises_with_the_calm_one_place_at_a_time_and_Vorla_pass_it()
    {
        var list = new YulunRanking();
        // Writes each step as the headline that moved and its place after the step, so "0:1 0:2"
        // is headline 0 sinking by two places.
        string Move(float percent, bool vorla) =>
            string.Join(' ', list.MoveHeadlines(percent, vorla).Select(move => $"{move.Headline}:{Array.IndexOf(move.Order, move.Headline)}"));
        Assert.Equal("", Move(18, false));
        Assert.Equal("0:1 0:2", Move(30, false));
        // Headline 3 climbs one place per call and stays at the top. On its way it pushes the
        // article from place 2 to 3, which is why the article needs three steps to rise on the
        // next line.
        Assert.Equal(["3:2", "3:1", "3:0", ""], Enumerable.Range(0, 4).Select(_ => Move(30, true)));
        Assert.Equal("0:2 0:1 0:0", Move(0, false));
        Assert.Equal(10, Move(80.1f, false).Split(' ').Length);
        // Each of the eleven headlines is still there exactly once after all the moves.
        Assert.Equal(Enumerable.Range(0, 11), list.Headlines.Order());
    }

    /// <summary>The game was left when the list still demanded more calm.</summary>
    [Fact]
    public void A_game_that_stands_too_high_for_its_calm_goes_on_to_where_it_belongs()
    {
        var list = new YulunRanking();
        list.Restore([3, 1, 2, 4, 5, 6, 7, 8, 0, 9, 10], 88);
        // The article was restored at place 8 and belongs at 10, the last of eleven places, so two
        // moves are due.
        Assert.Equal(2, list.MoveHeadlines(88, false).Count());
        Assert.Equal(YulunRanking.Count - 1, list.PlaceOf(YulunRanking.ArticleHeadline));
    }
}
