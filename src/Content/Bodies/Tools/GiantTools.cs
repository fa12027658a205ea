using System.Numerics;
using Content.Shaping;

namespace Content.Bodies.Tools;

/// <summary>Weapons of giants.</summary>
public static class GiantTools
{
    private static readonly (Vector3 Root, Vector3 Tip, float Thick)[] Stubs =
    [
        (new(0, .10f, 1.0f), new(.05f, .38f, 1.18f), .06f), (new(0, 0, 1.5f), new(-.42f, -.12f, 1.66f), .07f),
        (new(0, 0, 1.9f), new(.30f, -.30f, 2.22f), .09f), (new(0, 0, 1.9f), new(-.20f, .36f, 2.25f), .08f),
        (new(0, 0, 1.9f), new(-.28f, -.24f, 2.30f), .08f),
    ];

    /// <summary>A club made of a young tree, torn out and roughly stripped.</summary>
    public static readonly Tool TreeClub = new("TreeClub", new Tool.Part(() =>
    {
        var mesh = Loft.Rod(sides: 7,
            (new(0, 0, -.55f), .085f), (new(.02f, 0, .1f), .105f), (new(-.02f, .05f, .9f), .150f),
            (new(.04f, .02f, 1.55f), .235f), (new(0, 0, 1.95f), .29f), (new(.02f, .02f, 2.15f), .20f));
        foreach (var (root, tip, radius) in Stubs) mesh.Append(Loft.Rod(4, (root, radius), (tip, radius * .4f)));
        return mesh;
    }, Dyes.Wood * .8f, Crease: 25))
    {
        Reach = new(Ahead: 2.15f, Behind: .55f, EndRadius: .32f),
    };

    /// <summary>A hammer with a huge block of a head, still hot from the forge on one side.</summary>
    public static Tool ForgeHammer(Paint hot) => new("Hammer",
        new(() => Loft.Lathe(sides: 6, (.075f, -.60f), (.065f, .40f), (.075f, 1.62f)), Dyes.Leather * .8f),
        new(() => Loft.Rings(
        [
            Head(-.58f, half: .20f), Head(-.52f, .26f), Head(-.26f, .26f), Head(-.20f, .21f),
            Head(.20f, .21f), Head(.26f, .26f), Head(.50f, .26f),
        ], capEnd: false), new(Dyes.Iron * .8f, Shine: .6f), Crease: 20),
        new(() => Loft.Rings([Head(.49f, .26f), Head(.55f, .25f), Head(.60f, .19f)], capStart: false),
            new(Dyes.Iron * .7f, Shine: .6f), Crease: 20),
        // Only the seams still glow.
        new(() => Loft.Rings([Head(.475f, .262f), Head(.48f, .272f), Head(.505f, .272f), Head(.51f, .262f)]), hot, Crease: 20),
        new(() => Loft.Rings([Head(-.235f, .262f), Head(-.23f, .268f), Head(-.205f, .25f), Head(-.20f, .215f)]), hot, Crease: 20))
    {
        Reach = new(1.73f, .6f, .3f),
    };

    private static Vector3[] Head(float y, float half) => Arms.Slice(y, 1.43f - half, 1.47f + half, half);
}
