
namespace Roguelike.Hud;

/// <summary>The mountain on a map button. It has the colour of the run's difficulty.</summary>
public sealed class MapMountain : Component
{
    private StoneBronzeOrnament peaks = null!;
    private int shown;

    public static void Build(Box socket)
    {
        var peaks = new SceneObject("Mountains", socket.Transform).Add<StoneBronzeOrnament>();
        peaks.Kind = StoneBronzeOrnament.Motif.Mountains;
        peaks.Box.Span(new(.22f), new(.78f));
        peaks.Add<MapMountain>().peaks = peaks;
    }

    protected override void OnUpdate()
    {
        if (shown == RunDifficulty.Current) return;
        shown = RunDifficulty.Current;
        peaks.Colour = Colour.Mix(RunDifficulty.Metal(shown), Colour.Black, .15f);
    }
}
