namespace Roguelike.Feel;

/// <summary>Changes how wind and birds sound with the kind of arena: bright over snow, dull under trees, nearly lost in smoke.</summary>
public sealed class ArenaAir : Component
{
    /// <summary>Seconds in which the sound covers about two thirds of the way to a new tone.</summary>
    private const float EaseSeconds = 2;

    private static readonly Tone Open = new(1, 9000);

    /// <summary>Tones by the name of the arena's theme. All other themes sound as in the open.</summary>
    private static readonly Dictionary<string, Tone> Tones = new()
    {
        ["bog"] = new(Pitch: .84f, CutoffHertz: 1700), ["frost"] = new(1.16f, 9000), ["ash"] = new(.78f, 1100), ["glade"] = new(.93f, 2800),
    };

    private readonly List<AudioSource> loops = [];
    private ArenaMapDirector? arenas;
    private Tone current = Open;

    /// <summary>Lets the arena's air change a looping sound from now on.</summary>
    public void AddLoop(AudioSource loop) => loops.Add(loop);

    protected override void OnUpdate()
    {
        if (arenas == null) arenas = Find.First<ArenaMapDirector>();
        var goal = arenas != null && arenas.ThemeName is { } theme ? Tones.GetValueOrDefault(theme, Open) : Open;
        if (goal == current) return;
        var step = MathF.Min(Clock.RealDelta / EaseSeconds, 1);
        current = MathF.Abs(goal.Pitch - current.Pitch) < .002f ? goal : new(
            float.Lerp(current.Pitch, goal.Pitch, step), float.Lerp(current.CutoffHertz, goal.CutoffHertz, step));
        foreach (var loop in loops) (loop.Pitch, loop.CutoffHertz) = (current.Pitch, current.CutoffHertz);
    }

    /// <param name="CutoffHertz">Hertz above which sounds are muffled.</param>
    private readonly record struct Tone(float Pitch, float CutoffHertz);
}
