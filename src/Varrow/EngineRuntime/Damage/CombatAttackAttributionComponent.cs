using Domain.Combat.Damage;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Varrow.EngineRuntime;

/// <summary>Marks an attacker's blows with its id, its team and a number for each attack.</summary>
[OnlyOne]
[Requires(typeof(CombatIdentityComponent), typeof(TeamMembership))]
public sealed class CombatAttackAttributionComponent : Component
{
    private EngineObject? attackerSource;
    private RuntimeEntityId boundAttackerId;
    private CombatIdentityComponent? identity;
    private TeamMembership? membership;
    private int attackSequence;

    public ICombatDeathFactSink? DeathSink { get; private set; }

    public CombatIdentityComponent Identity => identity != null ? identity : identity = Add<CombatIdentityComponent>();

    public TeamMembership Membership =>
        membership != null ? membership : membership = TeamMembership.Ensure(Owner, CombatTeam.Team1);

    public TeamId Team => Membership.Team;

    public RuntimeEntityId AttackerId => attackerSource != null ? boundAttackerId : Identity.RuntimeId;

    public static CombatAttackAttributionComponent Ensure(SceneObject owner) =>
        owner != null ? owner.Add<CombatAttackAttributionComponent>() : throw new ArgumentNullException(nameof(owner));

    /// <summary>Attributes the blows to another object, as a projectile's are to its archer.</summary>
    public void Bind(EngineObject? source, ICombatDeathFactSink? sink)
    {
        attackerSource = source != null ? source : this;
        boundAttackerId = CombatIdentityComponent.FromObject(attackerSource);
        DeathSink = sink;
    }

    public AttackId NextAttackId() => new($"attack.{AttackerId}.{++attackSequence}");

    public DamageRequest CreateRequest(float amount, bool canEvade) => CreateRequest(amount, canEvade, NextAttackId());

    public DamageRequest CreateRequest(float amount, bool canEvade, AttackId attackId) =>
        new(amount, canEvade, CombatEntityReference.FromRuntime(AttackerId), attackId, Team);

    protected override void OnCreate() => _ = (Identity, Membership);
}
