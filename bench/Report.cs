/// <summary>Prints one line per figure: name, result, target.</summary>
static class Report
{
    static int missed;

    public static void Title(string title) => Console.WriteLine($"\n{title + ":",-64} result   target");

    public static void Line(string what, double result, string unit, double? target = null)
    {
        var isMissed = result > target;
        if (isMissed) missed++;
        var goal = target is null ? "" : $"{target} {unit}";
        var verdict = isMissed ? "  MISSED" : "";
        Console.WriteLine($"  {what,-60}{result,6:0.0#} {unit,-4} {goal}{verdict}");
    }

    public static int End()
    {
        Console.WriteLine(missed == 0 ? "\nAll targets are met." : $"\n{missed} missed.");
        return 0;
    }
}
