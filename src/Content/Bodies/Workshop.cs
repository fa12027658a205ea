using System.Collections.Concurrent;
using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>
/// Builds bodies from their blueprints on all cores: first the shape of every piece, then the light that they take from
/// each other.
/// </summary>
public static class Workshop
{
    private const float GlowGain = 2.5f;

    public static Body[] Build(IReadOnlyList<Blueprint> blueprints)
    {
        var meshes = blueprints.Select(blueprint => new Solid[blueprint.Pieces.Count]).ToArray();
        var jobs = blueprints.SelectMany((blueprint, owner) => blueprint.Pieces.Select((piece, place) => (owner, place, piece)));
        Parallel.ForEach(
            Partitioner.Create(jobs.ToArray(), loadBalance: true), job => meshes[job.owner][job.place] = job.piece.Shape());

        var bodies = new Body[blueprints.Count];
        Parallel.For(0, bodies.Length, i => bodies[i] = Finish(blueprints[i], meshes[i]));
        return bodies;
    }

    private static Body Finish(Blueprint blueprint, Solid[] meshes)
    {
        var build = blueprint.Skeleton.Build;
        var range = .42f * blueprint.Skeleton.Scale;
        var occluder = new Occluder([.. meshes.SelectMany(mesh => mesh.Corners.Select(corner => mesh.Points[corner]))]);
        var corners = new List<Corner>();
        var indices = new List<int>();
        for (var i = 0; i < meshes.Length; i++)
        {
            var (mesh, piece) = (meshes[i], blueprint.Pieces[i]);
            var pointOfCorner = new int[mesh.Corners.Count];
            var points = Facets.Shade(mesh.Points, mesh.Corners, piece.Crease, pointOfCorner);
            var baked = new Baked[points.Count];
            Parallel.For(0, points.Count, k =>
            {
                var (source, normal, ridge) = points[k];
                var place = mesh.Points[source];
                var buried = occluder.Buries(place, normal, range * .01f);
                var openness = buried ? 0 : occluder.Openness(place, normal, range);
                var colour = Patina.Bake(piece.Paint, place, normal, ridge, openness, build.Height);
                // Colours above 1 glow by themselves.
                baked[k] = new(buried, new(
                    place * build.Size, normal, new(colour * (1 + GlowGain * piece.Paint.Glow), 1), piece.Binding(place)));
            });
            AddVisible(baked, pointOfCorner, corners, indices);
        }
        var skeleton = blueprint.Skeleton.Resized(build.Size);
        var skin = new Mesh(blueprint.Name)
        {
            Positions = [.. corners.Select(corner => corner.Place)], Normals = [.. corners.Select(corner => corner.Normal)],
            Colours = [.. corners.Select(corner => corner.Colour)], Weights = [.. corners.Select(corner => corner.Influences.Weights)],
            Triangles = [.. indices], BindPoses = [.. Rests(skeleton).Select(rest => Matrix4x4.CreateTranslation(-rest))],
        }.WithBounds();
        return new(blueprint.Name, skeleton, skin);
    }

    private static IEnumerable<Vector3> Rests(Skeleton skeleton) =>
        Enum.GetValues<Bone>().Select(bone => skeleton[bone])
            .Concat(skeleton.Strands.ToArray().SelectMany(strand => strand.Joints.Take(strand.Links)));

    /// <summary>Takes over all triangles but those that lie inside other pieces with all three corners.</summary>
    private static void AddVisible(Baked[] baked, int[] corners, List<Corner> kept, List<int> indices)
    {
        var renamed = new int[baked.Length];
        Array.Fill(renamed, -1);
        for (var i = 0; i < corners.Length; i += 3)
        {
            if (baked[corners[i]].Buried && baked[corners[i + 1]].Buried && baked[corners[i + 2]].Buried) continue;
            for (var corner = i; corner < i + 3; corner++)
            {
                ref var name = ref renamed[corners[corner]];
                if (name < 0)
                {
                    name = kept.Count;
                    kept.Add(baked[corners[corner]].Corner);
                }
                indices.Add(name);
            }
        }
    }

    private readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector4 Colour, Influences Influences);

    private readonly record struct Baked(bool Buried, Corner Corner);
}
