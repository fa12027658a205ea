using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Domain.Combat.ModifierRegions;

/// <summary>A player's request for a region at one place, for a limited time.</summary>
public sealed class ModifierRegionRequest
{
    public ModifierRegionRequest(
        PlayerId actor, GroundTargetPoint center, ModifierRegionDefinition definition, double durationSeconds)
    {
        if (actor.IsEmpty) throw new ArgumentException("A region actor is required.", nameof(actor));
        if (!center.IsFinite) throw new ArgumentException("A finite region center is required.", nameof(center));
        Require.Positive(durationSeconds);
        ArgumentNullException.ThrowIfNull(definition);
        (Actor, Center, Definition, DurationSeconds) = (actor, center, definition, durationSeconds);
    }

    public PlayerId Actor { get; }

    public GroundTargetPoint Center { get; }

    public ModifierRegionDefinition Definition { get; }

    public double DurationSeconds { get; }
}

/// <summary>Places regions in the scene.</summary>
public interface IModifierRegionExecutionPort
{
    void Execute(ModifierRegionRequest request);
}
