using Battlefield.Forces;
using Battlefield.Match.Tables;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Strongholds.Marks;

namespace Battlefield.Scenes;

/// <summary>
/// The marks on the ground around a stronghold: its garrison while it is selected, its health once it is damaged, and its range.
/// </summary>
[OnlyOne]
[Order(110)]
public sealed class StrongholdMarks : Component
{
    /// <summary>Metres from the ground up to the ring.</summary>
    private const float RingHeight = .12f;

    /// <summary>
    /// Lift of the ring for each metre that the ground around the stronghold rises, and its least and most lift. It shouldn't lie over the
    /// walls.
    /// </summary>
    private const float LiftPerRise = 2, LeastLift = 1.6f, MostLift = 4;

    private static readonly Colour RangeColour = new(.92f, .88f, .78f, .9f);
    private static readonly List<DeckWeapon> Engines = [];

    private readonly Vector4[] arcs = new Vector4[WarriorRow.All.Count];
    private FoundationRing ring = null!;
    private EntitySelectionTarget selection = null!;
    private Garrison garrison = null!;
    private HealthComponent health = null!;
    private (RangeRing? Line, float Radius) arrows, artillery;

    /// <summary>Returns the height of the ground at a place. Scenes set it.</summary>
    public Func<float, float, float> Ground { get; set; } = static (_, _) => 0;

    private bool IsRuin => Get<Tower>().OrNull() is { IsRuin: true };

    private bool ShowsHealth => !IsRuin && (Get<EnemyCamp>().OrNull() is not { } camp || camp.ShowsHealth);

    protected override void OnStart()
    {
        (selection, garrison, health) = (Get<EntitySelectionTarget>()!, Get<Garrison>()!, Get<HealthComponent>()!);
        ring = new SceneObject("Foundation status", Transform).Add<FoundationRing>();
        ring.Transform.LocalPosition = new(0, RingHeight, 0);
        ring.Lift = Math.Clamp(LiftPerRise * Rise(), LeastLift, MostLift);
    }

    /// <summary>Shows the range. A line that is drawn later than this would only get its right width in the next frame.</summary>
    protected override void OnUpdate()
    {
        var tower = selection.IsSelected && !IsRuin ? Get<Tower>().OrNull() : null;
        ShowRange(ref arrows, tower?.GetAttackRange() ?? 0, broken: false);
        ShowRange(ref artillery, tower != null ? LongestEngineRange(tower) : 0, broken: true);
    }

    protected override void OnLateUpdate()
    {
        ring.Garrison = selection.IsSelected ? GarrisonArcs() : null;
        ring.Health = ShowsHealth && (selection.IsSelected || health.NormalizedHealth < 1) ? health.NormalizedHealth : null;
        if (ring.Garrison is not null || ring.Health is not null)
        {
            var width = ScreenSize.Footprint * ScreenSize.RingScale(ring.Transform.Position, ScreenSize.Footprint);
            ring.Transform.LocalScale = new(width, 1, width);
        }
    }

    /// <summary>Returns how far the ground under the ring, which is about twice as wide as the walls, rises above the stronghold's own.</summary>
    private float Rise()
    {
        const int places = 24;
        var (middle, highest) = (Transform.Position, float.MinValue);
        for (var i = 0; i < places; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / places);
            highest = MathF.Max(highest, Ground(middle.X + sine * ScreenSize.Footprint, middle.Z + cosine * ScreenSize.Footprint));
        }
        return highest - middle.Y;
    }

    /// <summary>Returns the longest range of the tower's engines, or 0 if it has none.</summary>
    private static float LongestEngineRange(Tower tower)
    {
        tower.Owner.GetAllInChildren(Engines);
        var furthest = 0f;
        foreach (var engine in Engines) furthest = MathF.Max(furthest, engine.AttackRange);
        Engines.Clear();
        return furthest;
    }

    /// <summary>Returns the colour of each trade and which share of its wanted people is inside, or -1 if none are wanted.</summary>
    private Vector4[] GarrisonArcs()
    {
        var (inside, wanted) = (garrison.Inside, garrison.Room);
        for (var i = 0; i < arcs.Length; i++)
        {
            var (trade, hue) = (WarriorRow.All[i].Type, (Vector4)WarriorRow.All[i].Hue);
            arcs[i] = hue with { W = wanted[trade] < 1 ? -1 : Math.Clamp((float)inside[trade] / wanted[trade], 0, 1) };
        }
        return arcs;
    }

    private void ShowRange(ref (RangeRing? Line, float Radius) shown, float radius, bool broken)
    {
        if (radius == shown.Radius) return;
        if (shown.Line != null) shown.Line.Owner.Destroy();
        shown = (radius > 0 ? RangeRing.Draw(Transform.Position, radius, Ground, RangeColour, broken) : null, radius);
    }
}
