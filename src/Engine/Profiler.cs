using System.Diagnostics;

namespace Engine;

/// <summary>
/// Measures where the time of frames goes: by stage of the frame and, on demand, by component class. Switched off it costs next to
/// nothing.
/// </summary>
public static class Profiler
{
    /// <summary>The engine's section for building objects from a <see cref="Template"/>.</summary>
    public const string Instantiating = "instantiate";

    /// <summary>The engine's section for compiling shaders when something is first drawn with them.</summary>
    public const string Compiling = "shader compile";

    /// <summary>The engine's section for handing new or changed meshes and textures to the graphics device.</summary>
    public const string Upload = "upload";

    private static readonly Dictionary<(object Who, string Call), long> Spent = [];

    /// <summary>Whether the stages of each frame are timed.</summary>
    public static bool TimesStages { get; set; }

    /// <summary>Whether every call to a component is timed, which itself takes time.</summary>
    public static bool TimesComponents { get; set; }

    /// <summary>
    /// Whether the sections named by games are timed. Only one caller may take the results: two would each lack what the other took.
    /// </summary>
    public static bool TimesSections { get; set; }

    /// <summary>Returns and clears the times measured since the last call, in milliseconds, longest first.</summary>
    public static List<(string Name, double Milliseconds)> Take()
    {
        List<(string Name, double Milliseconds)> taken =
        [
            .. Spent.Select(static entry => (NameOf(entry.Key), entry.Value * 1000.0 / Stopwatch.Frequency))
                .OrderByDescending(static entry => entry.Item2),
        ];
        Spent.Clear();
        return taken;
    }

    /// <summary>Times a named part of the game's own work until the returned value is disposed.</summary>
    public static Timing Section(string name) => TimesSections ? new("section", name) : default;

    internal static Timing Stage(string name) => TimesStages ? new("frame", name) : default;

    internal static Timing Component(Component component, string call) => TimesComponents ? new(component.GetType(), call) : default;

    private static string NameOf((object Who, string Call) key) =>
        key.Who is Type type ? $"{type.Name}.{key.Call}()" : key.Call;

    /// <summary>A measurement in progress, which ends when it is disposed.</summary>
    public readonly struct Timing : IDisposable
    {
        private readonly object who;
        private readonly string call;
        private readonly long start;

        internal Timing(object who, string call) => (this.who, this.call, start) = (who, call, Stopwatch.GetTimestamp());

        public void Dispose()
        {
            if (start == 0) return;
            var spent = Stopwatch.GetTimestamp() - start;
            System.Runtime.InteropServices.CollectionsMarshal.GetValueRefOrAddDefault(Spent, (who, call), out _) += spent;
        }
    }
}
