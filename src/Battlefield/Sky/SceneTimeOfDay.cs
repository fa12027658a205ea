using Domain.Match.DayNight;

namespace Battlefield.Sky;

/// <summary>Answers what time of day it is in a scene, for its rules, its interface, its sounds and its light.</summary>
[OnlyOne]
public sealed class SceneTimeOfDay : Component
{
    private static readonly Dictionary<long, SceneTimeOfDay> Scenes = [];

    private IDayNightReadModel cycle = null!;
    private long scene;

    /// <summary>Makes the owner's scene follow a cycle from now on.</summary>
    public static void Bind(Component owner, IDayNightReadModel cycle)
    {
        var time = owner.Add<SceneTimeOfDay>();
        (time.cycle, time.scene) = (cycle, owner.Owner.Scene.Handle);
        Scenes[time.scene] = time;
    }

    /// <summary>Returns the time of day in the owner's scene, or null if no match is played there.</summary>
    public static DayNightSnapshot? Of(Component owner) =>
        Scenes.Count > 0 && Scenes.TryGetValue(owner.Owner.Scene.Handle, out var time) ? time.cycle.Read() : null;

    /// <summary>Returns how dark it is in the owner's scene, from 0 by day to 1 at night.</summary>
    public static float DarknessOf(Component owner) =>
        Of(owner) is { } time ? DayNightPalette.Evaluate((float)time.NormalizedPhase).Night : 0;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Scenes.GetValueOrDefault(scene), this)) Scenes.Remove(scene);
    }
}
