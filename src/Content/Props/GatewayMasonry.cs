using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Props;

/// <summary>The stone gateway of a passage and its two door leaves, built from boulders and beams.</summary>
public static class GatewayMasonry
{
    /// <summary>How high the doors are, and half the opening, which is also one leaf's width.</summary>
    public const float DoorHeight = 2.45f, Half = 2.3f;

    public const int Courses = 5;

    /// <summary>How much of the planks' picture a metre takes.</summary>
    public const float PlankPerMetre = .25f;

    private const int Boards = 8;
    private const float Lintel = 2.57f;

    /// <summary>A unit cube, moved, turned and stretched.</summary>
    public static MeshPiece Box(Vector3 centre, Vector3 size, Quaternion? turn = null) => new(
        Primitives.Cube, 0,
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(turn ?? Quaternion.Identity) * Matrix4x4.CreateTranslation(centre));

    /// <summary>One mesh of two parts.</summary>
    public static Mesh Join(string name, ReadOnlySpan<MeshPiece> first, ReadOnlySpan<MeshPiece> second)
    {
        Mesh whole = MeshPiece.Join(name, [.. first, .. second]);
        var joints = 0;
        foreach (var piece in first) joints += piece.Mesh.Parts[piece.Part].Length;
        whole.Parts = [whole.Triangles[..joints], whole.Triangles[joints..]];
        return whole;
    }

    /// <summary>Two jambs in courses, a lintel, two rows of stones above it and a cap; its middle is the gateway's threshold.</summary>
    public static Mesh Stonework(IReadOnlyList<Mesh> stones, Dice random)
    {
        List<MeshPiece> pieces = [];
        var bottom = -.12f;
        for (var course = 0; course < Courses; course++)
        {
            var high = course == Courses - 1 ? Lintel - bottom : (Lintel - bottom) / (Courses - course) * (1 + .12f * (random.Next() - .5f));
            var middle = bottom + high / 2;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                float wide = 1.5f - .06f * course, joint = Half + wide * Math.Clamp(.12f * random.Next() + (course % 2 == 0 ? .35f : .55f), 0, 1);
                Lay((Half + joint) / 2 * side, middle, joint - Half + .08f, 1.15f * high, 1.3f - .03f * course, .08f * (random.Next() - .5f));
                float edge = Half + wide, off = .08f * (random.Next() - .5f), tall = 1.15f * high * (.92f + .1f * random.Next());
                Lay((joint + edge) / 2 * side, middle, edge - joint + .08f, tall, 1.24f - .03f * course, off);
            }
            bottom += high;
        }
        pieces.Add(Box(new(0, 2.78f, 0), new(6.1f, .42f, 1.22f), Turns.Euler(0, 0, 1.2f * (random.Next() - .5f))));
        foreach (var (height, width) in (ReadOnlySpan<(float, float)>)[(3.2f, 7.1f), (3.62f, 5.3f)])
        {
            var count = (int)MathF.Ceiling(width / .85f);
            for (var stone = 0; stone < count; stone++)
            {
                var off = .08f * (random.Next() - .5f);
                Lay(((stone + .5f) / count - .5f) * width, height, width / count + .2f, .42f * (1.2f + .15f * random.Next()), 1.15f, off);
            }
        }
        pieces.Add(Box(new(0, 3.93f, 0), new(3.6f, .22f, 1.2f), Turns.Euler(0, 2 * (random.Next() - .5f), 0)));

        // Cores close what gaps the stones leave.
        pieces.Add(Box(new(-2.9f, 1.235f, 0), new(.8f, 2.67f, .55f)));
        pieces.Add(Box(new(2.9f, 1.235f, 0), new(.8f, 2.67f, .55f)));
        pieces.Add(Box(new(0, 3.41f, 0), new(6, .74f, .55f)));
        return MeshPiece.Join("Gateway", [.. pieces]);

        void Lay(float x, float y, float wide, float high, float deep, float z)
        {
            var stone = stones[random.Below(stones.Count)];
            var pitch = 5 * (random.Next() - .5f);
            var yaw = random.Next() < .5f ? 0f : 180;
            yaw += 8 * (random.Next() - .5f);
            var turn = Turns.Euler(pitch, yaw, 5 * (random.Next() - .5f));
            var around = stone.Bounds;
            var fit = Matrix4x4.CreateTranslation(-around.Centre) * Matrix4x4.CreateScale(new Vector3(wide, high, deep) / around.Size);
            pieces.Add(new(stone, 0, fit * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(x, y, z)));
        }
    }

    /// <summary>A leaf that hangs at its origin: eight planks as its first part, straps and a handle as its second.</summary>
    /// <param name="inward">1 for a leaf that reaches to the right of its hinge, -1 to the left.</param>
    public static Mesh DoorLeaf(int inward)
    {
        var planks = new MeshPiece[Boards];
        for (var plank = 0; plank < Boards; plank++)
        {
            var high = DoorHeight - .015f * (plank % 3);
            planks[plank] = Box(new(inward * Half / Boards * (plank + .5f), high / 2, plank % 2 * .012f), new(.2675f, high, .17f));
        }
        var leaf = Join("GateDoor", planks,
        [
            Box(new(inward * .966f, .42f, -.1f), new(1.932f, .11f, .03f)), Box(new(inward * .966f, 2, -.1f), new(1.932f, .11f, .03f)),
            Box(new(inward * 1.98f, 1.176f, -.115f), new(.13f, .28f, .05f)),
        ]);
        var corners = Primitives.Cube.Positions.Length;
        for (var corner = 0; corner < Boards * corners; corner++)
        {
            int plank = corner / corners, board = (inward <= 0 ? plank + 3 : plank) % 7;
            var (place, low) = (leaf.Positions[corner], Half / Boards * (plank + .5f) - .2675f / 2);
            var across = Math.Clamp((MathF.Abs(place.X) - low) / .2675f, 0, 1);
            leaf.Uv0[corner] = new(
                float.Lerp(Planks.Seams[board], Planks.Seams[board + 1], across), .054f * ((5 * plank + board) % 7) + PlankPerMetre * place.Y, 0, 0);
        }
        return leaf;
    }
}
