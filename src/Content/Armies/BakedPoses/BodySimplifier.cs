using System.Numerics;
using Content.Bodies;
using Content.Bodies.Tools;
using Content.Rigging;
using Content.Shaping;
using Engine;
using Engine.Numerics;

namespace Content.Armies.BakedPoses;

/// <summary>Makes simpler meshes of bodies from the pieces that they are built of, weapons included.</summary>
public static class BodySimplifier
{
    /// <summary>Triangles below which a body is seen from so far that its tools and weapons are bolder and simpler.</summary>
    public const int FarTriangles = 400;

    /// <summary>Triangles below which a body has only soft edges, which need half as many vertices.</summary>
    private const int SoftTriangles = 300;

    /// <summary>Triangles below which not even a shield is round.</summary>
    private const int SquareTriangles = 150;

    /// <summary>Triangles below which only the sharpest edges stay hard, since a hard edge costs vertices of its own.</summary>
    private const int FacetedTriangles = 1500;

    /// <summary>Times the usual angle from which the edges of such a body stay hard.</summary>
    private const float CreaseFactor = 2;

    /// <summary>Metres of thickness below which a weapon is thickened from afar, since it would otherwise vanish between the pixels.</summary>
    private const float ThinWidth = .05f;

    /// <summary>Most times that a weapon is thickened.</summary>
    private const float MostThickening = 2.2f;

    /// <summary>Triangles up to which a shape is never thinned out nearby.</summary>
    private const int AlwaysKeptTriangles = 24;

    /// <summary>Number of sides of a lump that replaces a shape.</summary>
    private const int Sides = 4;

    /// <summary>Number of sides of a lump that replaces a round shape, such as a shield.</summary>
    private const int RoundSides = 10;

    /// <summary>Times as long as broad up to which a shape counts as round.</summary>
    private const float RoundProportion = 1.5f;

    /// <summary>Fewest triangles of a piece. If there aren't enough for all pieces, the least important are left out.</summary>
    private const int FewestTriangles = 6;

    /// <summary>
    /// Factor on the importance of a shield's painted side when pieces are left out. It shows whom a man fights for, and the rest of the
    /// shield is pale.
    /// </summary>
    private const float DyedToolFactor = 2;

    /// <summary>Share of its surface that a hat must keep when it is thinned out.</summary>
    private const float LeastHatArea = .7f;

    /// <summary>Metres from the middle at which the two halves of a pair begin.</summary>
    private const float PairGap = .03f;

    /// <summary>
    /// A shape with fewer than this many times the triangles that it should have stays as it is: thinning would harm it more than it
    /// helps.
    /// </summary>
    private const float SpareFactor = 1.5f;

    /// <summary>Returns all visible pieces of a body with their shapes, which each degree of detail thins out for itself.</summary>
    /// <param name="triangles">Number of triangles that they will share.</param>
    /// <param name="fullDetail">The pieces of the same body in full detail, whose shapes are used again since making them takes longest.</param>
    public static ShapedPiece[] Gather(Blueprint plan, int triangles, ShapedPiece[]? fullDetail = null)
    {
        var tools = plan.Carried.SelectMany(carried => carried.Tool.Parts.Select(part =>
            new Piece(() => ToolShape(carried.Tool, part, triangles).Moved(carried.Place), part.Paint, Bindings.Rigid(carried.Hand), part.Crease)));
        Piece[] all = [.. plan.Pieces, .. tools];
        var shapes = new Solid[all.Length];
        // Tools are shaped anew, since they are bolder from afar.
        AllCores.For(
            0, shapes.Length, i => shapes[i] = fullDetail is not null && i < plan.Pieces.Count ? fullDetail[i].Shape : all[i].Shape());
        return [.. all.Select((piece, i) => new ShapedPiece(piece, shapes[i], Area(shapes[i]), i >= plan.Pieces.Count))];
    }

    /// <summary>
    /// Shares out the triangles among the pieces by their surface, and leaves out those too small to matter, such as buckles and brows.
    /// </summary>
    public static Blueprint Simplify(Blueprint plan, ShapedPiece[] all, int triangles)
    {
        var isFar = triangles < FarTriangles;
        var size = plan.Skeleton.Scale * plan.Skeleton.Build.Girth;
        // Square metres up to which a piece is left out: the fewer triangles there are, the larger it must be.
        var smallestArea = (isFar ? 5f : 3) / triangles * size * size;
        var largest = all.Where(piece => piece.IsHeld).Select(piece => piece.Area).DefaultIfEmpty().Max();
        // Of things in the hands, the largest parts always stay.
        var kept = all.Where(piece =>
                piece.IsHeld && piece.Area > largest * .7f || piece.Area > smallestArea && !(isFar && IsLining(piece.Shape)))
            .OrderByDescending(piece => Weight(piece) * (piece.IsHeld && piece.Piece.Paint.Livery > 0 ? DyedToolFactor : 1))
            .Take(triangles / FewestTriangles).ToArray();
        var weights = kept.Select(Weight).ToArray();
        var totalWeight = weights.Sum();
        plan.Carried.Clear();
        plan.Pieces.Clear();
        return plan.Add(kept.Select((piece, i) => piece.Piece with
        {
            Shape = () => piece.IsHeld ? piece.Shape
                : Reduce(piece.Shape, Math.Max((int)(triangles * weights[i] / totalWeight), FewestTriangles), isFar, IsHat(piece, plan.Skeleton)),
            Crease = triangles < SoftTriangles ? 180 : piece.Piece.Crease * (triangles < FacetedTriangles ? CreaseFactor : 1),
        }));

        // Small pieces get more triangles than their surface alone would give them. Hats get most, since they are seen from above.
        float Weight(ShapedPiece piece) => MathF.Pow(piece.Area, .7f) * (piece.IsHeld ? .6f : IsHat(piece, plan.Skeleton) ? 2.4f : 1);
    }

    /// <summary>Whether a piece sits on the head, above neck and beard.</summary>
    public static bool IsHat(in ShapedPiece piece, Skeleton body)
    {
        var neck = body[Bone.Head].Y;
        return piece.Shape.Points.TrueForAll(point => point.Y > neck);
    }

    /// <summary>
    /// Thins out a shape. From afar, a shape that can't be thinned enough, such as tufts of fur, is replaced by a lump of its size. A
    /// hat must not lose its brim, since from above it is most of a body.
    /// </summary>
    private static Solid Reduce(Solid shape, int triangles, bool isFar, bool isHat)
    {
        if (!isFar && (shape.Triangles <= AlwaysKeptTriangles || shape.Triangles < triangles * SpareFactor)) return shape;
        var reduced = Decimation.Reduce(shape, triangles);
        var hasShrunk = isHat && Area(reduced) < LeastHatArea * Area(shape);
        if (!isFar) return hasShrunk ? shape : reduced;
        if (!hasShrunk && (reduced.Triangles <= triangles * 1.5f || reduced.Triangles <= 2 * Sides)) return reduced;
        var left = shape.Points.FindAll(static point => point.X < -PairGap);
        var right = shape.Points.FindAll(static point => point.X > PairGap);
        var isPair = left.Count > 0 && right.Count > 0 && left.Count + right.Count == shape.Points.Count;
        return isPair ? Lump(left).Append(Lump(right)) : Lump(shape.Points);
    }

    private static Solid ToolShape(Tool tool, Tool.Part part, int triangles)
    {
        var isFar = triangles < FarTriangles;
        if (tool.Name == Arms.Bow.Name && part == tool.Parts[0]) return SimpleBow(isFar ? 3 : 4, isFar ? 2 : 1, isFar ? 1.7f : 1);
        if (!isFar) return part.Shape();
        var lump = Lump(part.Shape().Points, triangles >= SquareTriangles);
        var size = Bounds.Of([.. lump.Points]).Size;
        return lump.Moved(Matrix4x4.CreateScale(Bolder(size.X), Bolder(size.Y), 1));

        static float Bolder(float thickness) => thickness < ThinWidth ? Math.Min(ThinWidth / thickness, MostThickening) : 1;
    }

    /// <summary>Returns a bow with fewer sides and joints.</summary>
    private static Solid SimpleBow(int sides, int step, float thicker)
    {
        var limb = Arms.BowLimb.Where((_, i) => i % step == (Arms.BowLimb.Length - 1) % step)
            .Select(at => (at.Point, Radius: at.Radius * thicker)).ToArray();
        return Loft.Rod(sides, [.. limb.AsEnumerable().Reverse().Select(at => (at.Point * new Vector3(1, 1, -1), at.Radius)), .. limb]);
    }

    /// <summary>Returns a flat lump between the outermost points, which suffices for a hat, a shield or a blade from afar.</summary>
    /// <param name="mayBeRound">Whether it gets more than four sides if it is about as broad as long.</param>
    private static Solid Lump(List<Vector3> points, bool mayBeRound = false)
    {
        var size = Bounds.Of([.. points]).Size;
        // The lump is flat along z, the axis on which the points lie closest together.
        var (x, y, z) = size.X < size.Y && size.X < size.Z ? (Vector3.UnitY, Vector3.UnitZ, Vector3.UnitX)
            : size.Y < size.Z ? (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY) : (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
        Solid lump = new();
        float length = Vector3.Dot(size, x), breadth = Vector3.Dot(size, y);
        var sides = mayBeRound && length < breadth * RoundProportion && breadth < length * RoundProportion ? RoundSides : Sides;
        for (var side = 0; side < sides; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
            lump.Point(Outermost(x * cos + y * sin));
        }
        int low = lump.Point(Outermost(-z)), high = lump.Point(Outermost(z));
        for (var side = 0; side < sides; side++)
        {
            var next = (side + 1) % sides;
            lump.Triangle(side, next, high);
            lump.Triangle(next, side, low);
        }
        return lump;

        Vector3 Outermost(Vector3 direction) => points.MaxBy(point => Vector3.Dot(point, direction));
    }

    /// <summary>Whether a shape is the inner side of a skirt or cloak, which can't be seen from above.</summary>
    private static bool IsLining(Solid shape)
    {
        var outward = 0f;
        for (var i = 0; i < shape.Corners.Count; i += 3)
        {
            var a = shape.Points[shape.Corners[i]];
            outward += Vector3.Dot(
                Vector3.Cross(shape.Points[shape.Corners[i + 1]] - a, shape.Points[shape.Corners[i + 2]] - a), a with { Y = 0 });
        }
        return outward < 0;
    }

    private static float Area(Solid shape)
    {
        var area = 0f;
        for (var i = 0; i < shape.Corners.Count; i += 3)
        {
            var a = shape.Points[shape.Corners[i]];
            area += Vector3.Cross(shape.Points[shape.Corners[i + 1]] - a, shape.Points[shape.Corners[i + 2]] - a).Length() / 2;
        }
        return area;
    }
}
