using static Game.Theme;

namespace Game;

/// <summary>Van asks the player to leave now, without reading the letter that has come.</summary>
sealed class VanQuestion : Component
{
    readonly Text words = Label("", Title, align: TextAlign.Center);
    readonly Button skipButton = Button("^result_skip");
    readonly Action leave;

    internal VanQuestion(Action openLetter, Action leave)
    {
        this.leave = leave;
        words.SetText("^result_van", playerdata.nickname);
        skipButton.Clicked += AskAgain;
        var checkButton = MainButton("^result_check", openLetter);
        Object.With(new Panel { Color = Ground }).With(new QuestionKeys(checkButton, skipButton));
        this.Name("dialog_van").WithChildren(
            MakePicture().At(0, 190, 600, 380),
            words.At(0, -60, 900, 120),
            checkButton.Name("btn_check").At(-150, -180, 280, 60),
            skipButton.Name("btn_skip").At(150, -180, 280, 60));
    }

    static SceneObject MakePicture()
    {
        var face = Portraits.For("Rir");        // the drawn face of the usual caller, which Van wears in this chapter
        face.SetState(SpriteAnimation.Happy);
        var picture = Group("picture",
            Picture(Chapter.Current.CallRoom, Framing.Cover).Fill(),
            face.FromBottom(0, 350, 350));
        picture.ClipChildren(cornerRadius: Corner);
        return picture;
    }

    /// <summary>Asks once more, after a pause against double clicks: without the letter half of the chapter is lost.</summary>
    void AskAgain()
    {
        skipButton.ClearActions();
        skipButton.Interactable = false;
        skipButton.Caption().SetText("^result_leave");
        words.SetText("^result_van_again", playerdata.nickname);
        words.Object.FadeIn(0.6f);
        Delay(1, AllowLeaving);
    }

    void AllowLeaving()
    {
        skipButton.Interactable = true;
        skipButton.Clicked += leave;
    }
}
