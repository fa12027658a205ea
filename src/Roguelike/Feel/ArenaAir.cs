namespace Roguelike.Feel;

/// <summary>Changes how wind and birds sound with the kind of arena: bright over snow, dull under trees, nearly lost in smoke.</summary>
public sealed class ArenaAir : Component
{
    private const float BlendSeconds = 2;

    private static readonly Tone Open = new(1, 9000);
    private static readonly Dictionary<string, Tone> Tones = new()
    {
        ["bog"] = new(.84f, 1700), ["frost"] = new(1.16f, 9000), ["ash"] = new(.78f, 1100), ["glade"] = new(.93f, 2800),
    };

    private readonly List<AudioSource> loops = [];
    private ArenaMapDirector? arenas;
    private Tone now = Open;

    public void Colour(AudioSource bed) => loops.Add(bed);

    protected override void OnUpdate()
    {
        if (arenas == null) arenas = Find.First<ArenaMapDirector>();
        var place = arenas != null && arenas.ThemeName is { } theme ? Tones.GetValueOrDefault(theme, Open) : Open;
        if (place == now) return;
        var share = MathF.Min(Clock.RealDelta / BlendSeconds, 1);
        now = MathF.Abs(place.Pitch - now.Pitch) < .002f ? place : new(
            float.Lerp(now.Pitch, place.Pitch, share), float.Lerp(now.CutoffHertz, place.CutoffHertz, share));
        foreach (var bed in loops) (bed.Pitch, bed.CutoffHertz) = (now.Pitch, now.CutoffHertz);
    }

    /// <param name="CutoffHertz">Hertz above which sounds are muffled.</param>
    private readonly record struct Tone(float Pitch, float CutoffHertz);
}
