using System.Globalization;
using System.Numerics;

namespace Harness.Probes;

/// <summary>How the probes of test scenes write down what they saw, and where.</summary>
internal static class Written
{
    /// <summary>Three numbers in brackets.</summary>
    public static string With(this Vector3 at, int digits)
    {
        var form = $"F{digits}";
        return $"({Number(at.X)}, {Number(at.Y)}, {Number(at.Z)})";

        string Number(float value) => value.ToString(form, CultureInfo.InvariantCulture);
    }

    /// <summary>The folder that the last argument with this beginning names, or else the usual one. It is made if it isn't there.</summary>
    public static string Folder(string argument, string usual) => Directory.CreateDirectory(
        Platform.Current.Arguments.LastOrDefault(word => word.StartsWith(argument, StringComparison.Ordinal))?[argument.Length..] ?? usual).FullName;

    public static void AddLine(string file, string line) => File.AppendAllText(file, line + "\n");

    /// <summary>Keeps the frame that is under way, once it is finished. Undrawn there is none.</summary>
    public static void Photograph(this Component probe, string file)
    {
        if (Platform.Current.HasGraphics) probe.Run(Shoot(file));
    }

    private static IEnumerator<Wait> Shoot(string file)
    {
        yield return Wait.EndOfFrame;
        Replay.ReplayFrameCapture.Capture(file);
    }
}
