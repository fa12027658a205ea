using Domain.Combat.Identity;
using Domain.Combat.ModifierRegions;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>A round area on the ground that changes the speed or other strengths of those who stand on it.</summary>
[OnlyOne]
public sealed class ModifierRegionComponent : Component
{
    private static readonly List<ModifierRegionComponent> Active = [];

    private static readonly ModifierRegionDefinition Plain = new(radius: 10, halfHeight: 4, RegionTargetRelation.Hostile, []);

    public ModifierRegionDefinition Definition { get; private set; } = Plain;

    public TeamId SourceTeam { get; private set; } = TeamId.Team1;

    /// <summary>Trait of the targets that are affected; if empty, all are.</summary>
    public CombatTraitId RequiredTrait { get; private set; } = CombatTraitId.Unit;

    /// <summary>Returns the factor by which all regions around a target together change one of its strengths.</summary>
    public static float MultiplierFor(CombatTargetComponent? recipient, RegionStat stat)
    {
        var product = 1f;
        if (Active.Count == 0 || recipient == null || !recipient.IsAlive) return product;
        foreach (var region in Active)
            if (region.Affects(recipient)) product *= region.Definition.Multiplier(stat);
        return product;
    }

    public void Configure(ModifierRegionDefinition value, TeamId ownerTeam, CombatTraitId recipientTrait)
    {
        ArgumentNullException.ThrowIfNull(value);
        (Definition, SourceTeam, RequiredTrait) = (value, ownerTeam, recipientTrait);
    }

    public bool Affects(CombatTargetComponent? recipient) =>
        IsActiveAndEnabled && recipient != null && recipient.IsAlive
        && ReferenceEquals(Owner.Scene, recipient.Owner.Scene)
        && Definition.Affects(SourceTeam, recipient.Team)
        && (RequiredTrait.IsEmpty || recipient.HasTrait(RequiredTrait))
        && Contains(recipient.Position);

    protected override void OnEnable() => Active.Add(this);

    protected override void OnDisable() => Active.Remove(this);

    private bool Contains(Vector3 point)
    {
        var up = Transform.Up;
        return Definition.Contains(Transform.Position.ToTarget(), new(up.X, up.Y, up.Z), point.ToTarget());
    }
}

/// <summary>Ends the region on the same object after some time.</summary>
[OnlyOne]
[Requires(typeof(ModifierRegionComponent))]
public sealed class TimedModifierRegionComponent : Component, ISimulationBehaviour
{
    private bool running;

    public float RemainingSeconds { get; private set; }

    /// <summary>Called at the region's end, instead of removing its object.</summary>
    public Action? Expired { get; set; }

    public void Begin(float seconds) => (RemainingSeconds, running) = (seconds, true);

    protected override void OnUpdate()
    {
        if (!running) return;
        RemainingSeconds -= SceneSimulation.DeltaTime(this);
        if (RemainingSeconds > 0) return;
        running = false;
        Add<ModifierRegionComponent>().Enabled = false;
        if (Expired is not null) Expired();
        else Owner.Destroy();
    }
}
