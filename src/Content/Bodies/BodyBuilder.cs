using System.Numerics;
using Content.Bodies.Tools;
using Content.Rigging;
using Content.Shaping;
using Engine;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>
/// Builds bodies from their blueprints on all cores: first the shape of each piece, then the shade that the pieces cast on each other.
/// </summary>
public static class BodyBuilder
{
    /// <summary>How much brighter than its paint a surface becomes that glows in full.</summary>
    private const float GlowGain = 2.5f;

    /// <summary>Metres, on a man, up to which one surface shades another.</summary>
    private const float ShadeRange = .42f;

    /// <summary>Share of a piece's triangles that is left from afar.</summary>
    private const float CoarseShare = .3f;
    private const int FewestTriangles = 8;

    /// <summary>Directions from a box's middle to its sides, edges and corners.</summary>
    private static readonly Vector3[] Directions =
    [
        .. from x in new[] { -1, 0, 1 } from y in new[] { -1, 0, 1 } from z in new[] { -1, 0, 1 }
           where x != 0 || y != 0 || z != 0 select Vector3.Normalize(new(x, y, z)),
    ];

    public static Body[] Build(IReadOnlyList<Blueprint> blueprints)
    {
        var shapes = blueprints.Select(blueprint => new Solid[blueprint.Pieces.Count]).ToArray();
        var jobs = blueprints.SelectMany((blueprint, owner) => blueprint.Pieces.Select((piece, place) => (owner, place, piece)));
        AllCores.ForEach(jobs, job => shapes[job.owner][job.place] = job.piece.Shape());

        var bodies = new Body[blueprints.Count];
        AllCores.For(0, bodies.Length, i => bodies[i] = Finish(blueprints[i], shapes[i]));
        return bodies;
    }

    /// <summary>Makes the mesh of a tool by itself.</summary>
    /// <param name="size">Times its drawn size.</param>
    public static Mesh MakeTool(Tool tool, float size = 1)
    {
        Piece[] pieces =
            [.. tool.Parts.Select(part =>
                new Piece(() => part.Shape().Moved(tool.MeshRotation), part.Paint, Bindings.Rigid(default), part.Crease))];
        var mesh = Join(tool.Name, pieces, [.. pieces.Select(piece => piece.Shape())], ShadeRange, size, static _ => 1);
        mesh.Weights = [];
        return mesh;
    }

    /// <summary>Makes a mesh of pieces that belong to no blueprint, with weights but without bind poses.</summary>
    /// <param name="rise">Returns a place's height above the mud, from 0 to 1.</param>
    internal static Mesh Make(string name, IReadOnlyList<Piece> pieces, float range, Func<Vector3, float> rise)
    {
        var shapes = new Solid[pieces.Count];
        AllCores.For(0, shapes.Length, i => shapes[i] = pieces[i].Shape());
        return Join(name, pieces, shapes, range, 1, rise);
    }

    private static Body Finish(Blueprint blueprint, Solid[] shapes)
    {
        var (build, rest) = (blueprint.Skeleton.Build, blueprint.Skeleton);
        var skin = Join(
            blueprint.Name, blueprint.Pieces, shapes, ShadeRange * rest.Scale, build.Size,
            place => MathF.Sqrt(Math.Clamp(place.Y / build.Height, 0, 1)));
        var skeleton = rest.Resized(build.Size);
        skin.BindPoses = [.. RestingJoints(skeleton).Select(joint => Matrix4x4.CreateTranslation(-joint))];
        SetOutlines(skin, skeleton);
        return new(blueprint.Name, skeleton, skin, [.. blueprint.Carried.Select(carried => MakeGear(carried, skeleton))]);
    }

    private static Gear MakeGear((Tool Tool, Bone Bone, Matrix4x4 Place) carried, Skeleton body)
    {
        var (tool, bone, place) = carried;
        var turn = Quaternion.CreateFromRotationMatrix(Matrix4x4.Transpose(tool.MeshRotation) * place);
        return new(tool.Name, bone, MakeTool(tool, body.Size), place.Translation * body.Size - body[bone], turn);
    }

    /// <summary>Makes one mesh of many pieces, each shaded by all others.</summary>
    /// <param name="range">Metres, before the size is applied, up to which one surface shades another.</param>
    /// <param name="rise">Returns a place's height above the mud, from 0 to 1.</param>
    private static Mesh Join(
        string name, IReadOnlyList<Piece> pieces, Solid[] shapes, float range, float size, Func<Vector3, float> rise)
    {
        var occluder = new Occluder([.. shapes.SelectMany(shape => shape.Corners.Select(corner => shape.Points[corner]))]);
        var corners = new List<Corner>();
        var (indices, coarse) = (new List<int>(), new List<int>());
        for (var i = 0; i < shapes.Length; i++)
        {
            var (shape, piece) = (shapes[i], pieces[i]);
            var pointOfCorner = new int[shape.Corners.Count];
            var points = Facets.ComputeNormals(shape.Points, shape.Corners, piece.Crease, pointOfCorner);
            var baked = new Baked[points.Count];
            AllCores.For(0, points.Count, k =>
            {
                var (source, normal, ridge) = points[k];
                var place = shape.Points[source];
                var buried = occluder.IsInside(place, normal, range * .01f);
                var openness = buried ? 0 : occluder.Openness(place, normal, range);
                var colour = BakedShading.Bake(piece.Paint, place, normal, ridge, openness, rise(place));
                // Colours above 1 glow.
                baked[k] = new(buried && !piece.IsWhole, new(
                    place * size, normal, new(colour * (1 + GlowGain * piece.Paint.Glow), 1 - piece.Paint.Livery), piece.Paint.Shine,
                    piece.Binding(place)));
            });
            var newIndices = new int[baked.Length];
            Array.Fill(newIndices, -1);
            AddVisible(baked, pointOfCorner, newIndices, corners, indices);
            AddVisible(baked, Coarsen(shape, points), newIndices, corners, coarse);
        }
        return new Mesh(name)
        {
            Positions = [.. corners.Select(corner => corner.Place)], Normals = [.. corners.Select(corner => corner.Normal)],
            Colours = [.. corners.Select(corner => corner.Colour)], Weights = [.. corners.Select(corner => corner.Influences.Weights)],
            ShaderValues = [.. corners.Select(corner => corner.Shine)], Triangles = [.. indices], CoarseIndices = [[.. coarse]],
        }.WithBounds();
    }

    /// <summary>Gives the skeleton the outermost points of the skin around each bone.</summary>
    private static void SetOutlines(Mesh skin, Skeleton skeleton)
    {
        var carried = Enumerable.Range(0, skin.Positions.Length).Where(i => skin.Weights[i].Bone0 < Skeleton.Bones)
            .ToLookup(i => (Bone)skin.Weights[i].Bone0, i => skin.Positions[i]);
        foreach (var points in carried)
            skeleton.Outline(points.Key,
                [.. Directions.Select(direction => points.MaxBy(point => Vector3.Dot(point, direction))).Distinct()]);
    }

    private static IEnumerable<Vector3> RestingJoints(Skeleton skeleton) =>
        Enum.GetValues<Bone>().Select(bone => skeleton[bone])
            .Concat(skeleton.Strands.ToArray().SelectMany(strand => strand.Joints.Take(strand.Links)));

    /// <summary>
    /// Returns the corners of a piece's triangles as seen from afar. Of the vertices at the same point, each corner takes the one whose
    /// normal is closest to the triangle's.
    /// </summary>
    private static int[] Coarsen(Solid shape, List<FacetPoint> points)
    {
        var corners = Decimation.Thin(shape, Math.Max((int)(shape.Triangles * CoarseShare), FewestTriangles));
        // Vertices are sorted by their points; this is where those of each point begin.
        var firstVertex = new int[shape.Points.Count + 1];
        foreach (var point in points) firstVertex[point.Source + 1]++;
        for (var i = 1; i < firstVertex.Length; i++) firstVertex[i] += firstVertex[i - 1];
        for (var i = 0; i < corners.Length; i += 3)
        {
            var (a, b, c) = (shape.Points[corners[i]], shape.Points[corners[i + 1]], shape.Points[corners[i + 2]]);
            var facing = Vector3.Cross(b - a, c - a);
            for (var corner = i; corner < i + 3; corner++)
            {
                var source = corners[corner];
                var best = firstVertex[source];
                for (var other = best + 1; other < firstVertex[source + 1]; other++)
                    if (Vector3.Dot(points[other].Normal, facing) > Vector3.Dot(points[best].Normal, facing)) best = other;
                corners[corner] = best;
            }
        }
        return corners;
    }

    /// <summary>Adds all triangles except those with all three corners inside other pieces.</summary>
    /// <param name="newIndices">Index of each vertex among the kept ones, or -1.</param>
    private static void AddVisible(Baked[] baked, int[] corners, int[] newIndices, List<Corner> kept, List<int> indices)
    {
        for (var i = 0; i < corners.Length; i += 3)
        {
            if (baked[corners[i]].Buried && baked[corners[i + 1]].Buried && baked[corners[i + 2]].Buried) continue;
            for (var corner = i; corner < i + 3; corner++)
            {
                ref var newIndex = ref newIndices[corners[corner]];
                if (newIndex < 0)
                {
                    newIndex = kept.Count;
                    kept.Add(baked[corners[corner]].Corner);
                }
                indices.Add(newIndex);
            }
        }
    }

    private readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector4 Colour, float Shine, Influences Influences);

    private readonly record struct Baked(bool Buried, Corner Corner);
}
