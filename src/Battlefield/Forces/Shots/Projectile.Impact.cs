using Domain.Combat.Damage;
using Domain.Combat.Identity;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <content>What a missile does where it strikes.</content>
public sealed partial class Projectile
{
    private static readonly List<CombatTargetComponent> Near = [];

    private ICombatDeathFactSink? deathSink;
    private DamageRequest request;
    private bool hasStruck;

    /// <summary>Whether the explosion spares buildings and only hurts people. Templates set it.</summary>
    public bool SparesWalls { get; set; }

    /// <summary>Whether a target can step aside, as from an arrow, but not from an explosion.</summary>
    private bool CanBeEvaded => !Flight.HasAreaDamage;

    private void Strike(Vector3 point)
    {
        if (hasStruck) return;
        hasStruck = true;
        ImpactOccurred?.Invoke(point.ToTarget());
        if (isOnlyShown) return;
        Hurt(target);
        var arena = BattleArena.Of(this);
        if (!Flight.HasAreaDamage || arena == null) return;
        if (SparesWalls) arena.FindUnits(point, (float)Flight.AreaRadius, Near);
        else arena.Find(point, (float)Flight.AreaRadius, Near);
        foreach (var near in Near)
            if (near.Receiver != target) Hurt(near.Receiver);
        Near.Clear();
    }

    private void Hurt(DamageReceiverComponent? receiver)
    {
        if (receiver == null) return;
        var side = receiver.Get<TeamMembership>();
        var isHostile = side == null ? receiver == target : TeamHostilityPolicy.IsHostile(request.SourceTeam!.Value, side.Team);
        if (isHostile) receiver.ApplyDamage(request, deathSink);
    }
}
