using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Effects;

public sealed partial class ParticleSystem
{
    /// <summary>
    /// The lean of a rocking card in radians, how often it rocks in a turn, and the height in metres below which it evens out.
    /// </summary>
    private const float Rock = 1.2f, RocksPerTurn = 2.3f, FlatBelow = .5f;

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
        Vector3 right = view.Transform.Right, top = view.Transform.Up, ahead = view.Transform.Forward;
        // Half the view's height at a metre's distance; for an orthographic camera at any distance.
        var reach = view.Orthographic ? view.HalfHeight : MathF.Tan(view.FieldOfView / 2 * Angles.ToRadians);
        var toward = -ahead;
        if (Look is ParticleLook.Flat or ParticleLook.Rocking)
        {
            toward = PhysicsSpace.Main.Up;
            (right, top) = (Vector3.UnitX, Vector3.Cross(Vector3.UnitX, toward));
        }
        var floor = Floor.OrNull() is { } ground ? Vector3.Dot(ground.Position, toward) : float.NegativeInfinity;
        for (var i = 0; i < Count; i++)
        {
            var place = pool.Position[i];
            var share = Math.Clamp(pool.Age[i] / pool.Lifetime[i], 0, 1);
            var shade = (int)(share * Shades);
            var size = new Vector2(pool.Size.X[i], pool.Size.Y[i]) * ((growth is null ? 1 : growth[shade]) / 2);
            var colour = shades is null ? pool.Colour[i] : pool.Colour[i] * shades[shade];
            Vector3 across, along;
            if (Look == ParticleLook.Stretched)
            {
                var way = pool.Velocity[i] + Drift;
                var speed = way.Length();
                along = speed > 1e-4f ? way / speed : top;
                across = Vector3.Cross(along, place - eye).Unit() * size.X;
                along *= size.Y * Length + speed * LengthBySpeed / 2;
            }
            else if (pool.Rotation.Z[i] == 0) (across, along) = (right * size.X, top * size.Y);
            else
            {
                var (sine, cosine) = MathF.SinCos(pool.Rotation.Z[i] * Angles.ToRadians);
                across = (right * cosine - top * sine) * size.X;
                along = (right * sine + top * cosine) * size.Y;
            }
            if (Look == ParticleLook.Rocking)
            {
                var air = Math.Clamp((Vector3.Dot(place, toward) - floor) / FlatBelow, 0, 1);
                var lean = Rock * air * MathF.Sin(pool.Rotation.Z[i] * (RocksPerTurn * Angles.ToRadians) + pool.Seed[i] * MathF.Tau);
                var (rise, stretch) = MathF.SinCos(lean);
                along = along * stretch + toward * (size.Y * rise);
            }
            var most = MaxViewShare * reach * (view.Orthographic ? 1 : MathF.Max(Vector3.Dot(place - eye, ahead), 0));
            var height = MathF.Sqrt(MathF.Max(across.LengthSquared(), along.LengthSquared()));
            if (height > most) (across, along) = (across * (most / height), along * (most / height));
            var picture = Picture(share, pool.Seed[i]);
            var card = corners.Slice(i * 4, 4);
            Put(ref card[0], place - across - along, colour, picture.X, picture.Y, toward);
            Put(ref card[1], place - across + along, colour, picture.X, picture.W, toward);
            Put(ref card[2], place + across + along, colour, picture.Z, picture.W, toward);
            Put(ref card[3], place + across - along, colour, picture.Z, picture.Y, toward);
        }
    }

    // Writes the fields one by one, since a whole vertex would first be built and then copied.
    private static void Put(ref BatchVertex corner, Vector3 place, Vector4 colour, float u, float v, Vector3 normal) =>
        (corner.Position, corner.Colour, corner.Uv, corner.Normal) = (place, colour, new(u, v, 0, 0), normal);

    /// <summary>Returns the area of the texture that holds the present picture: left, bottom, right, top.</summary>
    private Vector4 Picture(float share, float luck)
    {
        var (columns, rows) = SheetGrid;
        var count = columns * rows;
        if (count == 1) return new(0, 0, 1, 1);
        var turn = share * SheetLoops + (SheetStartsAnywhere ? luck : 0);
        var index = Math.Min((int)((turn - MathF.Floor(turn)) * count), count - 1);
        float left = (float)(index % columns) / columns, top = 1 - (float)(index / columns) / rows;
        return new(left, top - 1f / rows, left + 1f / columns, top);
    }

    private void FillBodies(BatchBuffer corners)
    {
        if (Mesh is not { } body) return;
        for (var i = 0; i < Count; i++)
        {
            var shade = (int)(Math.Clamp(pool.Age[i] / pool.Lifetime[i], 0, 1) * Shades);
            var size = pool.Size[i] * (growth is null ? 1 : growth[shade]);
            var colour = shades is null ? pool.Colour[i] : pool.Colour[i] * shades[shade];
            var place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(Rotations.Euler(pool.Rotation[i]));
            place.Translation = pool.Position[i];
            var room = corners.Triangles(body.Positions.Length, body.Triangles);
            for (var corner = 0; corner < room.Length; corner++)
                room[corner] = new(
                    Vector3.Transform(body.Positions[corner], place),
                    body.Colours.Length > 0 ? colour * body.Colours[corner] : colour,
                    body.Uv0.Length > 0 ? body.Uv0[corner] : default,
                    body.Normals.Length > 0 ? Vector3.TransformNormal(body.Normals[corner], place) : default);
        }
    }
}
