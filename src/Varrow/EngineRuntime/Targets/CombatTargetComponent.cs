using Domain.Combat.Identity;
using Domain.Combat.Targeting;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Varrow.EngineRuntime;

/// <summary>An object that can be attacked, as its attackers see it.</summary>
[OnlyOne]
[Requires(typeof(CombatIdentityComponent), typeof(DamageReceiverComponent), typeof(TeamMembership))]
public sealed class CombatTargetComponent : Component
{
    private static readonly List<CombatTargetComponent> All = [];

    private Transform? aimPoint, approachPoint;
    private DamageReceiverComponent? receiver;
    private TeamMembership? membership;
    private CombatTraitsComponent? traits;

    /// <summary>All existing targets in the order of their creation, including disabled ones.</summary>
    public static IReadOnlyList<CombatTargetComponent> Live => All;

    public RuntimeEntityId RuntimeId => Add<CombatIdentityComponent>().RuntimeId;

    public TeamId Team => Membership.Team;

    public TeamMembership Membership =>
        membership != null ? membership : membership = TeamMembership.Ensure(Owner, CombatTeam.Team1);

    public DamageReceiverComponent Receiver => receiver != null ? receiver : receiver = Add<DamageReceiverComponent>();

    public Vector3 Position => Transform.Position;

    /// <summary>Point that attackers aim at and where hits are shown.</summary>
    public Transform AimPoint => aimPoint != null ? aimPoint : Transform;

    /// <summary>Point that attackers walk to for a blow by hand.</summary>
    public Transform ApproachPoint => approachPoint != null ? approachPoint : Transform;

    /// <summary>Metres from the middle of a building to its walls; 0 for targets that walk.</summary>
    public float Radius { get; set; }

    public bool IsAlive => !Receiver.IsDead;

    public CombatTargetSnapshot Snapshot
    {
        get
        {
            return new(
                RuntimeId, Team, AimPoint.Position.ToTarget(), IsAlive, Receiver.CanReceiveDamage,
                TraitsOrNull != null ? TraitsOrNull.Snapshot : CombatTraitSet.Empty);
        }
    }

    private CombatTraitsComponent? TraitsOrNull => traits != null ? traits : traits = Get<CombatTraitsComponent>();

    public void SetAimPoint(Transform? point)
    {
        if (point != null) aimPoint = point;
    }

    public void SetApproachPoint(Transform? point)
    {
        if (point != null) approachPoint = point;
    }

    public bool HasTrait(CombatTraitId trait) => TraitsOrNull != null && TraitsOrNull.Has(trait);

    public void SetTeam(CombatTeam team) => Membership.SetTeam(team);

    public void SetTeam(TeamId team) => Membership.SetTeam(team);

    public bool IsHostileTo(CombatTeam team) => Membership.IsHostileTo(team);

    public bool IsHostileTo(TeamId team) => Membership.IsHostileTo(team);

    public float RangedDistanceFrom(Vector3 position) => Vector3.Distance(position, Position);

    protected override void OnCreate()
    {
        All.Add(this);
        _ = (Receiver, Membership);
    }

    protected override void OnDestroy() => All.Remove(this);
}
