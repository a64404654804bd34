/// <summary>Prints one line per figure: name, result, target.</summary>
static class Report
{
    static int missed;

    public static void Title(string title) => Console.WriteLine($"\n{title + ":",-64} result   target");

    public static void Line(string what, double result, string unit, double? target = null)
    {
        var isMissed = result > target;
        if (isMissed) missed++;
        Console.WriteLine($"  {what,-60}{result,6:0.0#} {unit,-4} {(target is null ? "" : $"{target} {unit}{(isMissed ? "  MISSED" : "")}")}");
    }

    public static int End()
    {
        Console.WriteLine(missed == 0 ? "\nAll targets are met." : $"\n{missed} missed.");
        return 0;
    }
}
