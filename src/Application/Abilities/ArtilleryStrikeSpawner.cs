using Domain.Combat.Artillery;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Random;

namespace Application.Abilities;

/// <summary>Plans where and when the shells of a strike fall, and has the plan carried out.</summary>
public sealed class ArtilleryStrikeSpawner(IRandomSource random, IArtilleryStrikeExecutionPort? execution)
{
    private readonly IRandomSource random = Arguments.Required(random);
    private readonly List<ArtilleryStrikeRequest> pending = [];

    /// <summary>All strikes of the match so far.</summary>
    public IReadOnlyList<ArtilleryStrikeRequest> Pending => Arguments.Copy(pending);

    public void Schedule(
        PlayerId actor, CatalogId effectId, GroundTargetPoint center, double radius, ArtilleryBarrageSchedule schedule)
    {
        if (actor.IsEmpty || effectId.IsEmpty || !center.IsFinite || !double.IsFinite(radius) || radius < 0)
            throw new ArgumentException("Artillery strike values are invalid.");
        ArgumentNullException.ThrowIfNull(schedule);

        var final = ArtilleryCombatProfile.Final;
        var plan = ArtilleryCombatPlanProducer.Produce(
            center, schedule, random, new ArtilleryCombatProfile(final.Damage, radius, final.SpawnHeight));
        var shots = plan.Shots.Select(shot => new ArtilleryStrikeShotRequest(
            shot.Index, shot.ExecuteAfterSeconds, shot.ImpactPoint, shot.SpawnPoint, shot.Damage));
        var request = new ArtilleryStrikeRequest(actor, effectId, center, radius, shots, plan.CleanupAfterSeconds);
        pending.Add(request);
        execution?.Execute(request);
    }
}
