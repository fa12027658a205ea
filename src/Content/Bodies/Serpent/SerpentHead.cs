using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using static System.MathF;

namespace Content.Bodies.Serpent;

/// <summary>The serpent's head: a skull as long as a man, made around its joint and facing z.</summary>
internal static class SerpentHead
{
    /// <param name="hinge">Distance of the jaw's hinge in front of the head's joint.</param>
    public static IEnumerable<Piece> Pieces(
        Matrix4x4 place, float hinge, Vector3 scaleColour, Vector3 bellyColour, Vector3 hornColour, Vector3 gumColour, Paint fire)
    {
        Binding skull = _ => Influences.Only((Bone)SerpentBody.Head), jaw = _ => Influences.Only((Bone)SerpentBody.Jaw);
        var opened = Matrix4x4.CreateTranslation(0, 0, -hinge) * Matrix4x4.CreateRotationX(SerpentBody.JawDegrees * PI / 180)
            * Matrix4x4.CreateTranslation(0, 0, hinge) * place;
        yield return new(() => ClayMesher.Symmetric(Skull(), cell: .055f, triangles: 620).Moved(place), scaleColour * 1.1f, skull, Crease: 30);
        yield return new(() => ClayMesher.Symmetric(Jaw(hinge), .055f, 260).Moved(opened), Vector3.Lerp(scaleColour, bellyColour, .45f), jaw,
            Crease: 30);
        yield return new(() => Horns().Moved(place), hornColour * .8f, skull, Crease: 25);
        yield return new(() => Teeth(inJaw: false).Moved(place), Dyes.Bone, skull, Crease: 25);
        yield return new(() => Teeth(inJaw: true).Moved(opened), Dyes.Bone, jaw, Crease: 25);
        // The tongue.
        yield return new(() => Loft.Rod(sides: 6, (new(0, -.11f, hinge - .05f), .15f), (new(0, -.085f, 1.1f), .11f),
            (new(0, -.08f, 1.5f), .04f))
            .Moved(opened), gumColour, jaw, Crease: 40);
        // The eyes.
        yield return new(() => Loft.Rod(5, (new(-.262f, .150f, .78f), .018f), (new(-.292f, .185f, .90f), .056f),
            (new(-.262f, .200f, 1.03f), .016f))
            .Paired().Moved(place), fire, skull, Crease: 25);
        // The fire in the throat.
        yield return new(() => Loft.Lathe(sides: 7, (.13f, .34f), (.12f, .56f), (.05f, .66f))
            .Moved(Matrix4x4.CreateTranslation(0, .02f, 0) * place), fire, skull, Crease: 60);
    }

    private static Clay Skull() => new Clay()
        // Back of the head, snout and muzzle.
        .Ball(new(0, .06f, .10f), new(.37f, .33f, .46f), blend: 0)
        .Limb(new(0, .10f, .50f), new(0, .075f, 1.20f), fromRadius: .30f, toRadius: .215f, blend: .12f)
        .Block(new(0, .060f, 1.48f), new(.175f, .105f, .30f), rounding: .09f, blend: .10f)
        // On each side a brow, a cheek, an eye socket, and the bulge of a nostril with its hole.
        .BothSides((clay, side) => clay
            .Limb(new(side * .16f, .30f, .52f), new(side * .30f, .27f, 1.02f), .085f, .060f, .05f)
            .Ball(new(side * .33f, .02f, .48f), new(.13f, .15f, .26f), .08f)
            .Ball(new(side * .295f, .175f, .91f), new(.055f, .060f, .125f), .03f, carve: true)
            .Ball(new(side * .075f, .155f, 1.70f), new(.050f, .040f, .065f), .04f)
            .Ball(new(side * .092f, .165f, 1.775f), new(.028f, .022f, .035f), .01f, carve: true))
        // The mouth is cut out from below.
        .Block(new(0, -.27f, 1.16f), new(.50f, .215f, .90f), .03f, .03f, carve: true);

    private static Clay Jaw(float hinge) => new Clay()
        // Two bones that run from the hinge to the chin.
        .BothSides((clay, side) => clay
            .Limb(new(side * .27f, -.03f, hinge - .05f), new(side * .20f, -.17f, 1.15f), .105f, .080f, .05f)
            .Limb(new(side * .20f, -.17f, 1.15f), new(side * .05f, -.15f, 1.68f), .080f, .055f, .05f))
        // Floor of the mouth, chin, and the spike under it.
        .Ball(new(0, -.20f, 1.05f), new(.20f, .055f, .52f), .06f)
        .Ball(new(0, -.16f, 1.72f), new(.085f, .070f, .080f), .04f)
        .Limb(new(0, -.22f, 1.64f), new(0, -.40f, 1.60f), .045f, .010f, .03f);

    /// <summary>Two great horns that sweep back, and a mane of smaller ones behind the cheeks.</summary>
    private static Solid Horns()
    {
        var horns = Loft.Rod(6,
            (new(-.20f, .26f, .42f), .105f), (new(-.32f, .44f, .12f), .095f), (new(-.46f, .58f, -.30f), .070f),
            (new(-.52f, .74f, -.72f), .042f), (new(-.46f, .96f, -1.02f), .006f));
        (Vector3 Root, Vector3 Tip, float Thick)[] mane =
        [
            (new(-.36f, .12f, .22f), new(-.82f, .22f, -.36f), .070f), (new(-.38f, -.04f, .26f), new(-.86f, -.16f, -.20f), .062f),
            (new(-.32f, -.18f, .30f), new(-.66f, -.48f, -.02f), .050f), (new(-.19f, .30f, .85f), new(-.25f, .46f, .70f), .034f),
            (new(-.12f, .24f, 1.18f), new(-.14f, .36f, 1.06f), .028f),
        ];
        foreach (var (root, tip, radius) in mane) horns.Append(Loft.Rod(4, (root, radius),
            ((root + tip) / 2 + new Vector3(0, .04f, 0), radius * .8f), (tip, .005f)));
        return horns.Paired();
    }

    /// <summary>Returns the teeth of the jaw, which point up, or of the skull, among them two long fangs.</summary>
    private static Solid Teeth(bool inJaw)
    {
        Solid teeth = new();
        (float X, float Z, float Long)[] row = inJaw
            ? [(.055f, 1.66f, .17f), (.125f, 1.50f, .20f), (.165f, 1.32f, .12f), (.195f, 1.14f, .10f)]
            : [(.060f, 1.70f, .15f), (.140f, 1.56f, .34f), (.165f, 1.36f, .14f), (.195f, 1.18f, .12f), (.225f, 1.00f, .10f)];
        foreach (var (x, z, length) in row)
        {
            float root = inJaw ? -.12f : -.02f, tip = root + (inJaw ? length : -length);
            teeth.Append(Loft.Rod(4, (new(-x, root, z), length * .17f + .008f),
                (new(-x * .94f, (root + tip) / 2, z + .01f), length * .12f), (new(-x * .9f, tip, z - .05f), .003f)));
        }
        return teeth.Paired();
    }
}
