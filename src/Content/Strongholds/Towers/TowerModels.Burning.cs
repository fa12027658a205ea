using System.Numerics;
using Engine.Numerics;

namespace Content.Strongholds.Towers;

internal static partial class TowerModels
{
    /// <summary>
    /// Returns the places where a level burns, with the height of their flames in w. Each round adds fires to every deck, so the first
    /// quarter, which burns before the others, is spread over all decks.
    /// </summary>
    public static Vector4[] Burning(int level)
    {
        Dice dice = new(60 + level);
        List<Vector4> spots = [];
        for (var round = 0; round < TowerForm.All[level].FireRounds; round++)
            foreach (var deck in TowerForm.All[level].Decks)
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
    public static (Vector3 At, float Wide) SmokePlace(int level)
    {
        var deck = TowerForm.All[level].Decks[0];
        return (new(deck.X, deck.W + .6f, deck.Y), deck.Z * .8f);
    }
}
