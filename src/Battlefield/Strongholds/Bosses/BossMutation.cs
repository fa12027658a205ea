using Battlefield.Forces;
using Domain.Forces;

namespace Battlefield.Strongholds;

/// <summary>The mutation of a boss, which is drawn by lot when he appears.</summary>
[OnlyOne]
public sealed class BossMutation : Component
{
    public event Action<BossMutationKind>? Mutated;

    public BossMutationKind? Current { get; private set; }

    public string MutationName => Current?.Definition.Name ?? "Unknown Mutation";

    public string MutationDescription => Current?.Definition.Description ?? "No description available";

    /// <summary>Takes over the mutation from the machine that simulates the boss. His strength comes from there as well.</summary>
    public void ApplyReplicatedMutation(BossMutationKind kind)
    {
        Current = kind;
        Mutated?.Invoke(kind);
    }

    /// <summary>Gives the boss one of several mutations, each equally likely.</summary>
    public void ApplyRandomMutation(IReadOnlyList<BossMutationKind> possible)
    {
        Current = possible[Chance.Whole(0, possible.Count)];
        var strength = Get<FoeStrength>()!;
        strength.Configure(BossMutationPolicy.Apply(strength.Current, Current.Definition));
        Mutated?.Invoke(Current);
    }
}

/// <summary>A kind of mutation, and the colour that shows it.</summary>
public sealed record BossMutationKind(BossMutationDefinition Definition, Colour Colour)
{
    /// <summary>All mutations. Every boss who marches has one of them.</summary>
    public static IReadOnlyList<BossMutationKind> All { get; } =
    [
        Of(0, "Tank Mutation", "Extremely durable but deals less damage", new(.2f, .7f, .2f),
            health: 2.5f, damage: .5f, speed: .8f),
        Of(1, "Berserker Mutation", "Deals massive damage but is fragile", new(1, .2f, .2f), .6f, 2, 1.2f),
        Of(2, "Speedster Mutation", "Extremely fast but deals less damage", new(.2f, .2f, 1), .7f, .8f, 2),
        Of(3, "Village Raider Mutation", "Ignores towers and focuses on destroying the village", new(1, .5f, 0),
            1.2f, 1.2f, 1.5f, ignoresTowers: true),
        Of(4, "Warrior Hunter Mutation", "Hunts down warriors while ignoring towers", new(.8f, 0, .8f),
            1, 1.5f, 1.3f, ignoresTowers: true),
        Of(5, "Rapid Striker Mutation", "Attacks extremely fast but deals less damage per hit", new(0, .9f, .9f),
            1.2f, .6f, 1.2f, attackSpeed: 3),
        Of(6, "Tower Hunter Mutation", "A swift predator that ignores warriors and deals devastating damage to towers",
            new(1, .3f, .3f), 1, 1.8f, 1.8f, attackSpeed: 1.5f, ignoresWarriors: true),
    ];

    /// <summary>Mutations for bosses who guard their camp. These fight warriors, so they can't ignore them.</summary>
    public static IReadOnlyList<BossMutationKind> ForGuards { get; } = [.. All.Where(static kind => !kind.Definition.IgnoreUnits)];

    /// <summary>Creates a mutation. All numbers but the slot are factors on the boss's own values.</summary>
    /// <param name="slot">Number that is part of the mutation's id.</param>
    private static BossMutationKind Of(
        int slot, string name, string description, Colour colour, float health, float damage, float speed,
        float attackSpeed = 1, bool ignoresWarriors = false, bool ignoresTowers = false) => new(
            new(
                ForceArchetypeId.Parse($"boss.mutation.slot.{slot}"), name, description,
                health, damage, speed, 1 / attackSpeed, ignoresWarriors, ignoresTowers),
            colour);
}
