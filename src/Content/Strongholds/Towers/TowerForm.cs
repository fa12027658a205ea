using System.Numerics;
using Content.Strongholds.Siege;
using Content.Strongholds.Walls;
using Engine.Numerics;

namespace Content.Strongholds.Towers;

/// <summary>The walls of one level of a tower, and what stands on them. It fits into a square of 10 × 10 m.</summary>
/// <param name="Height">In metres.</param>
/// <param name="Build">Adds the walls.</param>
internal sealed record TowerForm(float Height, Action<BuildingParts, Dice> Build)
{
    /// <summary>All levels, from the ruin up.</summary>
    public static readonly TowerForm[] All =
    [
        new(6.3f, TowerModels.Ruin),
        new(10, TowerModels.Post)
        {
            GuardPosts = [new(-1.75f, 3.95f, -2.05f), new(2.05f, 3.95f, -1.75f), new(.15f, 3.95f, -2.1f), new(2.1f, 3.95f, .5f)],
            Decks = [new(0, 0, 2.7f, 5.6f)], FireRounds = 8,
        },
        new(11.5f, TowerModels.Watch)
        {
            GuardPosts = [new(-1.15f, 10.6f, -1.2f), new(1.2f, 10.6f, -1.15f), new(1.25f, 10.6f, .45f), new(-.1f, 10.6f, 1.25f)],
            Decks = [new(0, 0, 2.2f, 10.3f)], FireRounds = 8,
        },
        new(14.4f, TowerModels.Keep)
        {
            Mounts = [new(ArtilleryMechanism.Ballista, new(0, 3, -2.05f), 0)],
            GuardPosts = [new(-2.6f, 3, -3), new(2.7f, 3, -2.9f), new(2.95f, 3, -.7f), new(-3, 3, 1.7f), new(-3.05f, 3, -1.5f)],
            Decks = [new(0, 1.7f, 1.8f, 9.2f), new(0, 0, 3.9f, 3.4f)], FireRounds = 6,
        },
        new(17.2f, TowerModels.Hold)
        {
            Mounts = [new(ArtilleryMechanism.Ballista, new(2.6f, 3.6f, -2.4f), -20), new(ArtilleryMechanism.Trebuchet, new(-2, 6.6f, -1.6f), 0)],
            GuardPosts =
            [
                new(1.1f, 3.6f, -3.4f), new(-3.6f, 6.6f, -3.15f), new(-.45f, 6.6f, -3.1f), new(3.6f, 3.6f, -.8f), new(-1.3f, 3.6f, 3.2f),
                new(-3.5f, 6.6f, -.1f),
            ],
            Decks = [new(2, 1.9f, 1.9f, 11.6f), new(-2, -1.6f, 2.4f, 7)], FireRounds = 6,
        },
        new(20.4f, TowerModels.Citadel)
        {
            Mounts =
                [new(ArtilleryMechanism.Ballista, new(3.15f, 6.6f, -3.15f), -15), new(ArtilleryMechanism.Trebuchet, new(-3.15f, 6.6f, -3.15f), 10)],
            GuardPosts =
            [
                new(-.75f, 3.8f, -3.6f), new(.7f, 3.8f, -3.7f), new(4.1f, 6.6f, -2.1f), new(-4.1f, 6.6f, -2.15f), new(3.65f, 3.8f, .7f),
                new(-3.7f, 3.8f, .6f), new(0, 3.8f, -2.2f),
            ],
            Decks = [new(0, 1.3f, 2.1f, 13.8f), new(-3.15f, -3.15f, 1.8f, 7), new(3.15f, -3.15f, 1.8f, 7)], FireRounds = 5,
        },
    ];

    /// <summary>Weapons, the strongest last.</summary>
    public Mount[] Mounts { get; init; } = [];

    /// <summary>Places of the garrison on the decks, the most visible ones first.</summary>
    public Vector3[] GuardPosts { get; init; } = [];

    /// <summary>Decks and eaves that can burn, the highest first: the middle along x and z, half the width, and the height.</summary>
    public Vector4[] Decks { get; init; } = [];

    /// <summary>How often a pair of fires is added to each of the decks.</summary>
    public int FireRounds { get; init; }
}
