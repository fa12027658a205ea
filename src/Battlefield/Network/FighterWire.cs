using Battlefield.Forces;
using Battlefield.Strongholds;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Tells guests the state of a fighter: his side, his health, whether he is attacking, and the mutation if he is a boss.</summary>
[OnlyOne]
public sealed class FighterWire : NetworkBehaviour
{
    private readonly Synced<CombatTeam> team;
    private readonly Synced<float> maxHealth, health, attackPeriod;
    private readonly Synced<bool> isAttacking;
    private readonly Synced<string> mutation;
    private Fighter fighter = null!;

    public FighterWire()
    {
        team = Share(CombatTeam.Team1, (_, now) => fighter.Target.SetTeam(now));
        // The maximum comes first, so that the health is already set against the new one. A fighter without health dies here as well.
        maxHealth = Share(0f);
        health = Share(0f, (_, now) => fighter.Health.SetCurrentAndMaxHealth(now, maxHealth!.Value));
        // It can change in the middle of a fight, when a buff begins or ends.
        attackPeriod = Share(1f, (_, now) => fighter.AttackPeriod = now);
        isAttacking = Share(false, (_, now) => fighter.Follow(now, attackPeriod!.Value));
        mutation = Share("", (_, now) =>
        {
            if (BossMutationKind.All.FirstOrDefault(kind => $"{kind.Definition.Id}" == now) is { } kind)
                Get<BossMutation>().OrNull()?.ApplyReplicatedMutation(kind);
        });
    }

    protected override void OnCreate() => fighter = Get<Fighter>()!;

    protected override void OnServerStart() => Publish();

    protected override void OnLateUpdate()
    {
        if (IsServer) Publish();
    }

    private void Publish()
    {
        (team.Value, maxHealth.Value, health.Value, attackPeriod.Value, isAttacking.Value) = (
            fighter.Target.Membership.Value, fighter.Health.MaxHealth, fighter.Health.CurrentHealth, fighter.AttackPeriod, fighter.IsAttacking);
        if (Get<BossMutation>().OrNull()?.Current is { } kind) mutation.Value = $"{kind.Definition.Id}";
    }
}
