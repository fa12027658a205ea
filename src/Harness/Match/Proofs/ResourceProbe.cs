using System.Diagnostics;

namespace Harness.Match.Proofs;

/// <summary>
/// Logs how much memory and processor time a server or a broker has needed fifteen seconds after its start, and ends the program.
/// </summary>
internal sealed class ResourceProbe : Component
{
    private const float Rest = 15;

    protected override void OnStart() => Run(Measure());

    private static string Memory(long bytes) => bytes < 1 ? "unavailable" : $"{bytes}";

    private IEnumerator<Wait> Measure()
    {
        yield return Wait.RealSeconds(Rest);
        using (var process = Process.GetCurrentProcess())
        {
            Log.Info(
                $"PVP_RESOURCE: scenes={Game.Scenes.Count} privateBytes={Memory(process.PrivateMemorySize64)} "
                + $"workingSetBytes={Memory(process.WorkingSet64)} managedBytes={GC.GetTotalMemory(false)} "
                + $"cpuSeconds={process.TotalProcessorTime.TotalSeconds:0.000}");
        }
        Platform.Current.Quit();
    }
}
