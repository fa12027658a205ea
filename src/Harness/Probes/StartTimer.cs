using System.Diagnostics;

namespace Harness.Probes;

/// <summary>With <c>-timeStart</c> the program prints the seconds from its start to its first picture, and ends.</summary>
public static class StartTimer
{
    public static void Install()
    {
        if (!Platform.Current.IsDevelopment || !Platform.Current.Arguments.Contains("-timeStart")) return;
        Game.WhenShown(static () =>
        {
            using var program = Process.GetCurrentProcess();
            Console.WriteLine($"{(DateTime.Now - program.StartTime).TotalSeconds:0.0}");
            Game.Post(static () => Platform.Current.Quit());
        });
    }
}
