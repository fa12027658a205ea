namespace Domain.Forces;

/// <summary>A kind of force and the strength that it starts from.</summary>
public sealed class ForceArchetype
{
    public ForceArchetype(ForceArchetypeId id, ForceStats baseStats)
    {
        if (id.IsEmpty) throw new ArgumentException("A force archetype ID cannot be empty.", nameof(id));
        (Id, BaseStats) = (id, baseStats);
    }

    public ForceArchetypeId Id { get; }

    public ForceStats BaseStats { get; }
}
