namespace Game;

/// <summary>Van's face: one image for each expression, which fade into each other.</summary>
public sealed class Van : Component
{
    const float FadeTime = 0.3f;

    /// <summary>Images by number of the expression. Expressions that differ only in the mouth share one.</summary>
    public readonly IReadOnlyList<Image> expression;
    Image shown;

    /// <summary>Shows the first expression, and hides the images of all others.</summary>
    public Van(params Image[] expression)
    {
        this.expression = expression;
        shown = expression[0];
        var others = expression.Where(image => image != shown);
        foreach (var other in others) other.Hide().Object.Alpha = 0;        // ShowExpression activates it and fades it in
    }

    /// <summary>Fades to the expression with this number, and returns its image.</summary>
    public Image ShowExpression(int number)
    {
        if (expression[number] == shown) return shown;
        var former = shown.Object;
        shown = expression[number];
        former.KillTweens();
        former.FadeTo(0, FadeTime).Then(() => former.Active = false);
        shown.Object.KillTweens();
        shown.Object.Active = true;
        shown.Object.FadeTo(1, FadeTime);
        return shown;
    }
}
