using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Effects;

public sealed partial class ParticleSystem
{
    /// <summary>Radians by which a rocking card leans over to each side.</summary>
    private const float RockAngle = 1.2f;

    /// <summary>Number of times that a rocking card leans to and fro while it turns round once.</summary>
    private const float RocksPerTurn = 2.3f;

    /// <summary>Metres above the floor below which a rocking card leans less and less.</summary>
    private const float FlatBelow = .5f;

    public override Bounds Bounds
    {
        get
        {
            Bounds bounds = default;
            var largest = 0f;
            for (var i = 0; i < Count; i++)
            {
                bounds = bounds.With(pool.Position[i]);
                largest = MathF.Max(largest, MathF.Max(pool.Size.X[i], MathF.Max(pool.Size.Y[i], pool.Size.Z[i])));
            }
            return bounds.Grown(largest * MathF.Max(Length, 1));
        }
    }

    protected internal override void Fill(Camera view, BatchBuffer corners)
    {
        if (Count == 0) return;
        if (Look == ParticleLook.Mesh) FillBodies(corners);
        else FillCards(view, corners.Quads(Count));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FillCards(Camera view, Span<BatchVertex> corners)
    {
        var eye = view.Transform.Position;
        Vector3 right = view.Transform.Right, up = view.Transform.Up, forward = view.Transform.Forward;
        // Half the view's height at a metre's distance; for an orthographic camera at any distance.
        var halfView = view.Orthographic ? view.HalfHeight : MathF.Tan(view.FieldOfView / 2 * Angles.ToRadians);
        var normal = -forward;
        if (Look is ParticleLook.Flat or ParticleLook.Rocking)
        {
            normal = PhysicsSpace.Main.Up;
            (right, up) = (Vector3.UnitX, Vector3.Cross(Vector3.UnitX, normal));
        }
        var floor = Floor.OrNull() is { } ground ? Vector3.Dot(ground.Position, normal) : float.NegativeInfinity;
        for (var i = 0; i < Count; i++)
        {
            var place = pool.Position[i];
            var share = Math.Clamp(pool.Age[i] / pool.Lifetime[i], 0, 1);
            var step = (int)(share * TableSteps);
            var size = new Vector2(pool.Size.X[i], pool.Size.Y[i]) * ((sizeTable is null ? 1 : sizeTable[step]) / 2);
            var colour = colourTable is null ? pool.Colour[i] : pool.Colour[i] * colourTable[step];
            Vector3 across, along;
            if (Look == ParticleLook.Stretched)
            {
                var way = pool.Velocity[i] + Drift;
                var speed = way.Length();
                along = speed > 1e-4f ? way / speed : up;
                across = Vector3.Cross(along, place - eye).Unit() * size.X;
                along *= size.Y * Length + speed * LengthBySpeed / 2;
            }
            else if (pool.Rotation.Z[i] == 0) (across, along) = (right * size.X, up * size.Y);
            else
            {
                var (sine, cosine) = MathF.SinCos(pool.Rotation.Z[i] * Angles.ToRadians);
                across = (right * cosine - up * sine) * size.X;
                along = (right * sine + up * cosine) * size.Y;
            }
            if (Look == ParticleLook.Rocking)
            {
                var air = Math.Clamp((Vector3.Dot(place, normal) - floor) / FlatBelow, 0, 1);
                var lean = RockAngle * air * MathF.Sin(pool.Rotation.Z[i] * (RocksPerTurn * Angles.ToRadians) + pool.Seed[i] * MathF.Tau);
                var (rise, stretch) = MathF.SinCos(lean);
                along = along * stretch + normal * (size.Y * rise);
            }
            var maxHeight = MaxViewShare * halfView * (view.Orthographic ? 1 : MathF.Max(Vector3.Dot(place - eye, forward), 0));
            var height = MathF.Sqrt(MathF.Max(across.LengthSquared(), along.LengthSquared()));
            if (height > maxHeight) (across, along) = (across * (maxHeight / height), along * (maxHeight / height));
            var picture = Picture(share, pool.Seed[i]);
            var quad = corners.Slice(i * 4, 4);
            Put(ref quad[0], place - across - along, colour, picture.X, picture.Y, normal);
            Put(ref quad[1], place - across + along, colour, picture.X, picture.W, normal);
            Put(ref quad[2], place + across + along, colour, picture.Z, picture.W, normal);
            Put(ref quad[3], place + across - along, colour, picture.Z, picture.Y, normal);
        }
    }

    // Writes the fields one by one, since a whole vertex would first be built and then copied.
    private static void Put(ref BatchVertex corner, Vector3 place, Vector4 colour, float u, float v, Vector3 normal) =>
        (corner.Position, corner.Colour, corner.Uv, corner.Normal) = (place, colour, new(u, v, 0, 0), normal);

    /// <summary>Returns the area of the texture that holds the present picture: left, bottom, right, top.</summary>
    private Vector4 Picture(float share, float seed)
    {
        var (columns, rows) = SheetGrid;
        var count = columns * rows;
        if (count == 1) return new(0, 0, 1, 1);
        var progress = share * SheetLoops + (SheetStartsAnywhere ? seed : 0);
        var index = Math.Min((int)((progress - MathF.Floor(progress)) * count), count - 1);
        float left = (float)(index % columns) / columns, top = 1 - (float)(index / columns) / rows;
        return new(left, top - 1f / rows, left + 1f / columns, top);
    }

    private void FillBodies(BatchBuffer corners)
    {
        if (Mesh is not { } mesh) return;
        for (var i = 0; i < Count; i++)
        {
            var step = (int)(Math.Clamp(pool.Age[i] / pool.Lifetime[i], 0, 1) * TableSteps);
            var size = pool.Size[i] * (sizeTable is null ? 1 : sizeTable[step]);
            var colour = colourTable is null ? pool.Colour[i] : pool.Colour[i] * colourTable[step];
            var toWorld = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(Rotations.Euler(pool.Rotation[i]));
            toWorld.Translation = pool.Position[i];
            var vertices = corners.Triangles(mesh.Positions.Length, mesh.Triangles);
            for (var corner = 0; corner < vertices.Length; corner++)
                vertices[corner] = new(
                    Vector3.Transform(mesh.Positions[corner], toWorld),
                    mesh.Colours.Length > 0 ? colour * mesh.Colours[corner] : colour,
                    mesh.Uv0.Length > 0 ? mesh.Uv0[corner] : default,
                    mesh.Normals.Length > 0 ? Vector3.TransformNormal(mesh.Normals[corner], toWorld) : default);
        }
    }
}
