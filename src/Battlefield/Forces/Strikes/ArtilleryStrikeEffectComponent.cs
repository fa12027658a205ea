using Domain.Combat.Artillery;
using Domain.Combat.Projectiles;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>One artillery strike, from its first shell until its smoke has gone.</summary>
[OnlyOne]
public sealed class ArtilleryStrikeEffectComponent : Component
{
    /// <summary>Template of each shell.</summary>
    public Template? ProjectileTemplate { get; set; }

    public void Play(ArtilleryStrikeRequest request, TeamId sourceTeam)
    {
        ArgumentNullException.ThrowIfNull(request);
        Run(PlayBarrage(request, sourceTeam));
    }

    private IEnumerator<Wait> PlayBarrage(ArtilleryStrikeRequest request, TeamId sourceTeam)
    {
        var previous = 0.0;
        foreach (var shot in request.Shots)
        {
            if (shot.ExecuteAfterSeconds > previous)
                yield return Wait.For(SceneSimulation.Wait(this, (float)(shot.ExecuteAfterSeconds - previous)));
            previous = shot.ExecuteAfterSeconds;
            Drop(shot, sourceTeam);
        }
        SceneSimulation.DestroyAfter(this, Owner, (float)Math.Max(0, request.CleanupAfterSeconds - previous));
    }

    private void Drop(ArtilleryStrikeShotRequest shot, TeamId sourceTeam)
    {
        if (ProjectileTemplate is null) return;
        // The planned targets all lie at one height, so on a slope some shells would burst inside the hill.
        var (from, to) = (shot.SpawnPoint.ToVector(), shot.Target.ToVector());
        if (BattleArena.Of(this).OrNull() is { } arena) to = arena.OnGround(to);
        SimulationSpawnComponent.Ensure(Owner).Spawn(ProjectileTemplate, from, Rotations.Look(to - from), configure: made =>
        {
            var shell = made.Get<Projectile>();
            if (shell == null) return;
            shell.Flight = Falling(shell.Flight, Vector3.Distance(from, to));
            shell.InitializeGroundImpact((float)shot.Damage, to, sourceTeam);
        });
    }

    /// <summary>Returns the flight of a shell that falls straight and lasts until it lands, from whatever height.</summary>
    private static ProjectileFlightProfile Falling(ProjectileFlightProfile flight, float distance) => new(
        flight.Id, flight.Speed, arcRatio: 0, Math.Max(flight.Lifetime, distance / flight.Speed + 1), flight.AreaRadius,
        flight.HitTolerance, flight.EffectDuration);
}
