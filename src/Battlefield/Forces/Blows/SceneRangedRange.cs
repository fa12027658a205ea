using Application.Match.Night;
using Domain.Match.DayNight;

namespace Battlefield.Forces;

/// <summary>Shortens the range of all shooters in a battle at night, least of all behind walls.</summary>
[OnlyOne]
public sealed class SceneRangedRange : Component
{
    private static readonly Dictionary<long, SceneRangedRange> Scenes = [];

    private IDayNightReadModel? cycle;
    private long scene;

    /// <summary>Shortens ranges in the owner's scene from now on, whenever it is night in this cycle.</summary>
    public static void Bind(Component owner, IDayNightReadModel cycle)
    {
        var range = owner.Add<SceneRangedRange>();
        (range.cycle, range.scene) = (cycle, owner.Owner.Scene.Handle);
        Scenes[range.scene] = range;
    }

    /// <summary>Returns the factor that the time of day has on a range; 1 in scenes without a night.</summary>
    /// <param name="fortified">Whether the shooter stands behind walls.</param>
    public static float Multiplier(Component owner, float daytimeRange, bool fortified) =>
        Scenes.Count > 0 && Scenes.TryGetValue(owner.Owner.Scene.Handle, out var range) && range.cycle is { } cycle
            ? NightAttackRange.Multiplier(cycle.Read(), daytimeRange, fortified)
            : 1;

    /// <summary>Returns the metres that a range has at this time of day.</summary>
    public static float Apply(Component owner, float daytimeRange, bool fortified) =>
        Multiplier(owner, daytimeRange, fortified) * daytimeRange;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Scenes.GetValueOrDefault(scene), this)) Scenes.Remove(scene);
    }
}
