using System.Numerics;
using Engine.Numerics;

namespace Content.Strongholds.Towers;

internal static partial class TowerModels
{
    /// <summary>Decks and eaves of each level, the highest first: the middle along x and z, half the width, and the height.</summary>
    private static readonly Vector4[][] Decks =
    [
        [], [new(0, 0, 2.7f, 5.6f)], [new(0, 0, 2.2f, 10.3f)], [new(0, 1.7f, 1.8f, 9.2f), new(0, 0, 3.9f, 3.4f)],
        [new(2, 1.9f, 1.9f, 11.6f), new(-2, -1.6f, 2.4f, 7)],
            [new(0, 1.3f, 2.1f, 13.8f), new(-3.15f, -3.15f, 1.8f, 7), new(3.15f, -3.15f, 1.8f, 7)],
    ];

    /// <summary>For each level, how often a pair of fires is added to each of its decks.</summary>
    private static readonly int[] Rounds = [0, 8, 8, 6, 6, 5];

    /// <summary>
    /// Returns the places where a level burns, with the height of their flames in w. Each round adds fires to every deck, so the first
    /// quarter, which burns before the others, is spread over all decks.
    /// </summary>
    public static Vector4[] Burning(int level)
    {
        Dice dice = new(60 + level);
        List<Vector4> spots = [];
        for (var round = 0; round < Rounds[level]; round++)
            foreach (var deck in Decks[level])
                for (var i = 0; i < 2; i++)
                {
                    // The camera sees the front and one side best.
                    var isFront = i == 0;
                    var along = dice.Around(.85f);
                    var half = deck.Z + .1f;
                    spots.Add(new(deck.X + (isFront ? along * half : -half), deck.W - dice.Between(.2f, 1),
                        deck.Y + (isFront ? -half : along * half), dice.Between(1.8f, 3.2f)));
                }
        return [.. spots];
    }

    /// <summary>Returns the place from which a level smokes, over its highest deck, and the radius of the smoke.</summary>
    public static (Vector3 At, float Wide) SmokePlace(int level) =>
        (new(Decks[level][0].X, Decks[level][0].W + .6f, Decks[level][0].Y), Decks[level][0].Z * .8f);
}
