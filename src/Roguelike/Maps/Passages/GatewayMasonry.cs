namespace Roguelike.Maps;

/// <summary>Builds the stonework of a gateway, and its doors.</summary>
public static class GatewayMasonry
{
    /// <summary>Metres of half the opening, which is the width of one leaf of the door.</summary>
    public const float Half = PassageLayout.HalfWidth;

    public const float DoorHeight = 2.45f;

    /// <summary>Rows of stones in each pillar.</summary>
    private const int Courses = 5;

    /// <summary>Boards in each leaf of the door.</summary>
    private const int Planks = 8;

    /// <summary>Height of the pillars on which the arch lies.</summary>
    private const float JambTop = 2.57f;

    /// <summary>Share of the plank texture's height that covers a metre of a board.</summary>
    private const float PlankPerMetre = .25f;

    /// <summary>Where the boards of the plank texture meet, as shares of its width.</summary>
    private static readonly float[] PlankSeams = [.4992f, .5702f, .6372f, .7105f, .7847f, .8557f, .9274f, .998f];

    /// <summary>Builds both pillars and the arch, each as a mesh of its own.</summary>
    public static Mesh[] Stonework(Mesh[] stones, Dice dice)
    {
        List<MeshPiece> left = [], right = [], arch = [];
        LayJambs();
        // Three stones that lean on each other bear the rest. The row above juts out and throws its shade on them.
        LayArch(height: 2.87f, spacing: 2.04f, size: new(2.08f, .52f, 1.22f));
        LayRow(height: 3.25f, width: 6.9f, depth: 1.42f);
        LayRow(3.62f, 5.3f, 1.15f);
        LayArch(3.95f, 1.3f, new(1.34f, .2f, 1.36f));
        // Fills the gaps between the stones, which could otherwise be looked through.
        left.Add(Box(new(-2.9f, 1.235f, 0), new(.8f, 2.67f, .55f)));
        right.Add(Box(new(2.9f, 1.235f, 0), new(.8f, 2.67f, .55f)));
        arch.Add(Box(new(0, 3.41f, 0), new(6, .74f, .55f)));
        return [MeshPiece.Join("Pillar", [.. left]), MeshPiece.Join("Pillar", [.. right]), MeshPiece.Join("Arch", [.. arch])];

        void LayJambs()
        {
            var bottom = -.12f;
            for (var course = 0; course < Courses; course++)
            {
                var height = (JambTop - bottom) / (Courses - course);
                if (course < Courses - 1) height *= 1 + .12f * (dice.Next() - .5f);
                var outer = 3.8f - .06f * course;
                foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                {
                    var seam = Half + (outer - Half) * Math.Clamp(.12f * dice.Next() + (course % 2 == 0 ? .35f : .55f), 0, 1);
                    LayStone(Half, seam, shift: dice.Next(), heightShare: 1, depth: 1.3f - .03f * course);
                    LayStone(seam, outer, dice.Next(), .92f + .1f * dice.Next(), 1.24f - .03f * course);

                    void LayStone(float nearEdge, float farEdge, float shift, float heightShare, float depth) => Lay(
                        side < 0 ? left : right, new((nearEdge + farEdge) / 2 * side, bottom + height / 2, .08f * (shift - .5f)),
                        new(farEdge - nearEdge - .015f, height * heightShare, depth));
                }
                bottom += height;
            }
        }

        void LayArch(float height, float spacing, Vector3 size)
        {
            for (var i = -1; i <= 1; i++) Lay(arch, new(spacing * i, height - .1f * i * i, 0), size, -4 * i);
        }

        void LayRow(float height, float width, float depth)
        {
            var count = (int)MathF.Ceiling(width / .85f);
            for (var i = 0; i < count; i++)
            {
                var offset = .08f * (dice.Next() - .5f);
                Lay(
                    arch, new(width * ((i + .5f) / count - .5f), height, offset),
                    new(width / count - .015f, .42f * (1 + .1f * dice.Next()), depth));
            }
        }

        // A stone is stretched to fill its place, and turned so that no two look alike.
        void Lay(List<MeshPiece> laid, Vector3 position, Vector3 size, float lean = 0)
        {
            var stone = stones[dice.Below(stones.Length)];
            float pitch = 3 * (dice.Next() - .5f), yaw = dice.Next() < .5f ? 0 : 180;
            var turn = Rotations.About(Vector3.UnitZ, lean) * Rotations.Euler(pitch, yaw + 5 * (dice.Next() - .5f), 3 * (dice.Next() - .5f));
            var bounds = stone.Bounds;
            laid.Add(new(stone, 0, Matrix4x4.CreateTranslation(-bounds.Centre) * Matrix4x4.CreateScale(size / bounds.Size)
                * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(position)));
        }
    }

    /// <summary>Builds a leaf of the door from upright boards, with iron straps and a handle. Its hinge is its origin.</summary>
    /// <param name="inward">1 for the left leaf, which reaches to the right from its hinge; -1 for the right one.</param>
    public static Mesh DoorLeaf(int inward)
    {
        const float Step = Half / Planks;
        // The last piece lies inside the others and fills the gaps between them, through which the sky would glitter from afar.
        var boards = MeshPiece.Join("GateDoor", [.. Enumerable.Range(0, Planks).Select(i =>
        {
            var height = DoorHeight - .015f * (i % 3);
            return Box(new(inward * Step * (i + .5f), height / 2, i % 2 * .012f), new(Step - .02f, height, .17f));
        }), Box(new(inward * Half / 2, DoorHeight / 2 - .03f, 0), new(Half, DoorHeight - .06f, .1f))]);
        var irons = MeshPiece.Join("Irons",
        [
            Box(new(inward * .966f, .42f, -.1f), new(1.932f, .11f, .03f)), Box(new(inward * .966f, 2, -.1f), new(1.932f, .11f, .03f)),
            Box(new(inward * 1.98f, 1.176f, -.115f), new(.13f, .28f, .05f)),
        ]);
        var verticesPerBoard = boards.Positions.Length / (Planks + 1);
        for (var i = 0; i < boards.Positions.Length; i++)
        {
            var corner = boards.Positions[i];
            var board = i / verticesPerBoard;
            // Each board shows another of the texture's seven planks, from another height on, and the two leaves of a door differ.
            var plank = (inward > 0 ? board : board + 3) % 7;
            var acrossBoard = Math.Clamp(MathF.Abs(corner.X) / Step - board, 0, 1);
            boards.Uv0[i] = new(
                float.Lerp(PlankSeams[plank], PlankSeams[plank + 1], acrossBoard),
                .054f * ((5 * board + plank) % 7) + PlankPerMetre * corner.Y, 0, 0);
        }
        var firstIronVertex = boards.Positions.Length;
        return new Mesh("GateDoor")
        {
            Positions = [.. boards.Positions, .. irons.Positions], Normals = [.. boards.Normals, .. irons.Normals],
            Uv0 = [.. boards.Uv0, .. irons.Uv0], Parts = [boards.Triangles, [.. irons.Triangles.Select(corner => corner + firstIronVertex)]],
        }.WithBounds();
    }

    private static MeshPiece Box(Vector3 centre, Vector3 size, Quaternion? turn = null) => new(
        Primitives.Cube, 0,
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(turn ?? Quaternion.Identity) * Matrix4x4.CreateTranslation(centre));
}
