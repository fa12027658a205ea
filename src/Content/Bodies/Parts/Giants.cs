using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Bodies.Parts;

/// <summary>Bodies of stone, four metres high: a heavy seat, a hump for a neck, arms like tree trunks.</summary>
public static class Giants
{
    public static readonly Physique Build = new()
    {
        Height = 4, HipHeight = 1.60f, ShoulderHeight = 3.02f, NeckHeight = 3.30f, Stoop = .30f, HeadForward = .42f,
        HipSpread = .36f, FootSpread = .50f, ShoulderSpread = .80f, UpperArm = 1.02f, ForeArm = 1.0f,
        HeadSize = 1.91f, HandSize = 3.89f, Girth = 3.44f,
    };

    public static Clay Whole(Skeleton body)
    {
        Vector3 hips = body[Bone.Hips], belly = body[Bone.Spine01], chest = body[Bone.Spine02], shoulders = body[Bone.LeftArm];
        return new Clay { Relief = Chips(depth: .045f, density: 3.4f) }
            // Seat, belly, chest and hump.
            .Ball(hips - new Vector3(0, 0, .05f), new(.58f, .42f, .46f), 0)
            .Ball(belly + new Vector3(0, -.06f, .06f), new(.56f, .46f, .50f), .2f)
            .Ball(chest + new Vector3(0, .10f, 0), new(.74f, .46f, .50f), .2f)
            .Ball(new(0, shoulders.Y + .12f, shoulders.Z - .10f), new(.62f, .36f, .42f), .2f)
            .BothSides((clay, side) =>
            {
                Vector3 shoulder = body[Bone.LeftArm, side], elbow = body[Bone.LeftForeArm, side];
                Vector3 wrist = body[Bone.LeftHand, side], muscle = Vector3.Lerp(elbow, wrist, .45f);
                Vector3 hip = body[Bone.LeftUpLeg, side], knee = body[Bone.LeftLeg, side], ankle = body[Bone.LeftFoot, side];
                // Shoulder, upper arm, both halves of the forearm, thigh, shin and foot.
                clay.Ball(shoulder + new Vector3(0, .04f, 0), new(.36f, .34f, .36f), .18f)
                    .Limb(shoulder, elbow, fromRadius: .29f, toRadius: .22f, blend: .12f)
                    .Limb(elbow, muscle, .24f, .31f, .10f)
                    .Limb(muscle, wrist, .31f, .21f, .06f)
                    .Limb(hip, knee, .38f, .29f, .15f)
                    .Limb(knee, ankle, .29f, .23f, .08f)
                    .Block(new(ankle.X + side * .02f, .13f, ankle.Z + .14f), new(.24f, .15f, .38f), rounding: .10f, blend: .10f);
            })
            // Cuts the soles flat.
            .Block(new(0, -.5f, 0), new(2, .54f, 2), .01f, .01f, carve: true);
    }

    public static Piece Hide(Skeleton body, Paint stone, int triangles = 1250) =>
        new(() => ClayMesher.Symmetric(Whole(body), .058f, triangles), stone, Bindings.Skin(body), Crease: 24) { IsWhole = true };

    /// <summary>The face of a giant: a brow like a lintel, small eyes far under it, and a jaw that juts.</summary>
    public static IEnumerable<Piece> Face(Skeleton body, Paint stone, Paint eyes, int triangles = 420)
    {
        yield return new(() =>
        {
            var neck = Vector3.Transform(body.End(Bone.Spine02) + new Vector3(0, .10f, -.23f), Heads.ToHeadSpace(body));
            var clay = new Clay { Relief = Chips(.016f, 9.7f) }
                // Neck, skull, jaw, brow, lower lip and nose.
                .Limb(neck, new(0, -.050f, -.010f), .140f, .085f, 0)
                .Ball(new(0, .035f, -.015f), new(.078f, .080f, .094f))
                .Block(new(0, -.080f, .035f), new(.066f, .046f, .064f), .024f, .03f)
                .Limb(new(-.068f, .030f, .070f), new(.068f, .030f, .070f), .026f, .026f, .015f)
                .Limb(new(-.040f, -.078f, .098f), new(.040f, -.078f, .098f), .016f, .016f, .012f)
                .Limb(new(0, .018f, .092f), new(0, -.036f, .130f), .020f, .029f, .014f)
                // On each side a cheek, an eye socket and an ear.
                .BothSides((clay, side) => clay
                    .Ball(new(side * .056f, -.022f, .058f), new(.026f, .022f, .026f), .016f)
                    .Ball(new(side * .036f, -.002f, .104f), new(.020f, .014f, .028f), .008f, carve: true)
                    .Block(new(side * .094f, -.004f, -.010f), new(.016f, .036f, .022f), .010f, .010f));
            return ClayMesher.Symmetric(clay, .012f, triangles).Moved(Heads.Place(body));
        }, stone, Bindings.Neck(body), Crease: 28);
        yield return Heads.RodPair(body, eyes,
            (new(-.020f, -.006f, .080f), .003f), (new(-.035f, -.004f, .083f), .010f), (new(-.050f, -.003f, .076f), .003f));
    }

    /// <summary>A giant's belt, as broad as a man's chest, and the hide that hangs from it.</summary>
    public static IEnumerable<Piece> Loincloth(Skeleton body, Vector3 hide, float hem = .88f, float ragged = .1f)
    {
        var waist = body[Bone.Spine] - new Vector3(0, .14f, 0);
        var cut = new SkirtCut(hem, Width: .87f, ragged, Drop: .17f, Columns: 18, Thickness: .04f, Links: 1, ThighRadius: .115f)
        {
            Physics = ClothPhysics.Hide,
        };
        return Coats.Skirt(body, hide, hide * .5f, cut, trunk: Whole(body)).Append(new(
            () => Strap.Belt(Whole(body), waist, width: .20f, thickness: .07f, sides: 16, PoseSolver.Degrees(new(6, 0, 0))),
            Dyes.DarkLeather, Bindings.Skin(body, Bone.Hips, Bone.Spine)));
    }

    /// <summary>Slabs of stone that have grown out of shoulders, back and forearms, each different.</summary>
    public static Piece Slabs(Skeleton body, Paint stone) => new(() =>
    {
        Vector3 left = body[Bone.LeftArm], right = body[Bone.RightArm], hump = new(0, right.Y, right.Z);
        Vector3 leftArm = Vector3.Lerp(body[Bone.LeftForeArm], body[Bone.LeftHand], .5f);
        Vector3 rightArm = Vector3.Lerp(body[Bone.RightForeArm], body[Bone.RightHand], .35f);
        (Vector3 At, Vector3 Way, Vector3 Size)[] slabs =
        [
            (right + new Vector3(.04f, .30f, .02f), new(.35f, 1, .05f), new(.36f, .32f, .20f)),
            (right + new Vector3(.28f, .08f, -.06f), new(1, .55f, -.1f), new(.24f, .26f, .16f)),
            (left + new Vector3(-.08f, .27f, -.04f), new(-.4f, 1, -.1f), new(.30f, .36f, .24f)),
            (hump + new Vector3(.04f, .40f, -.26f), new(.1f, 1, -.5f), new(.28f, .24f, .26f)),
            (hump + new Vector3(-.05f, .10f, -.50f), new(-.1f, .4f, -1), new(.32f, .27f, .20f)),
            (hump + new Vector3(.05f, -.32f, -.52f), new(.1f, .1f, -1), new(.25f, .23f, .16f)),
            (rightArm + new Vector3(.22f, .06f, -.08f), new(1, .5f, -.3f), new(.18f, .30f, .13f)),
            (leftArm + new Vector3(-.22f, .08f, -.06f), new(-1, .6f, -.2f), new(.16f, .24f, .15f)),
        ];
        var mesh = new Solid();
        foreach (var (at, direction, size) in slabs)
            mesh.Append(Boulder(mesh.Points.Count, size).Moved(
                Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(direction, new(0, 1, .3f))) * Matrix4x4.CreateTranslation(at)));
        return mesh;
    }, stone, Bindings.Skin(body), Crease: 15);

    private static Solid Boulder(int seed, Vector3 size)
    {
        Vector3 Rough(Vector3 point, int ring, int i) =>
            (point * (1 + .16f * Noise.Uneven(seed, i, ring)) + new Vector3(0, 0, .12f * Noise.Uneven(seed + 1, i, ring))) * size;
        (float Radius, float Z)[] profile = [(.75f, -1), (1.05f, -.2f), (.92f, .55f), (.55f, 1)];
        return Loft.Rings([.. profile.Select((station, ring) =>
            Loft.Circle(6, station.Radius, station.Z).Select((point, i) => Rough(point, ring, i)).ToArray())]);
    }

    /// <summary>Returns the uneven marks of a chisel, the same on both sides of the body.</summary>
    private static Func<Vector3, float> Chips(float depth, float density) =>
        point => Noise.Lumps(8, point with { X = MathF.Abs(point.X) } * density) * depth;
}
