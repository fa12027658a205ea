namespace Roguelike.Hero;

public sealed partial class BladeFx
{
    /// <summary>A blade as measured from the hand that holds it. Its effects follow its curve.</summary>
    private sealed class Blade
    {
        private const int Parts = 8;

        /// <summary>Share of the length next to the fist that is only grip and fittings.</summary>
        private const float GripShare = .12f;

        private readonly float scale;
        private readonly Vector3 axis;
        private readonly List<(float Along, Vector3 Middle)> line = [(0, default)];

        public Blade(Transform look, Vector3 tip)
        {
            (Look, axis, scale) = (look, tip.Unit(), MathF.Max(look.Scale.X, .01f));
            var hand = look.Parent!;
            var weapon = hand.Owner.GetAllInChildren<MeshRenderer>().Where(held => held.Transform.Parent == hand)
                .MaxBy(static held => held.Mesh?.Bounds.Size.Z ?? 0);
            if (weapon != null && weapon.Mesh is { } mesh)
            {
                var corners = mesh.Positions.Select(at => look.PointToLocal(weapon.Transform.PointToWorld(at)));
                var rings = corners.GroupBy(at => MathF.Round(50 * Vector3.Dot(at, tip) / tip.LengthSquared()) / 50).OrderBy(static ring => ring.Key);
                line.AddRange(rings.Where(static ring => ring.Key > GripShare).Select(static ring => (ring.Key, Middle(ring))));
            }
            if (line.Count == 1) line.Add((1, tip));
        }

        public Transform Look { get; }

        public Vector3 Tip => line[^1].Middle;

        public float Length => scale * Tip.Length();

        /// <summary>Adds two crossed bands along a part of the blade, with a given width in metres.</summary>
        public void Strip(float from, float to, float width, Material material)
        {
            var half = width / scale / 2;
            var across = Vector3.Cross(axis, MathF.Abs(axis.Y) < .9f ? Vector3.UnitY : Vector3.UnitX).Unit();
            Mesh mesh = new("BladeFx");
            foreach (var side in (ReadOnlySpan<Vector3>)[across * half, Vector3.Cross(axis, across) * half])
                for (var part = 0; part <= Parts; part++)
                {
                    var (share, corner) = (part / (float)Parts, mesh.Positions.Length);
                    var middle = At(float.Lerp(from, to, share));
                    mesh.Positions = [.. mesh.Positions, middle - side, middle + side];
                    mesh.Uv0 = [.. mesh.Uv0, new(0, share, 0, 0), new(1, share, 0, 0)];
                    if (part < Parts) mesh.Triangles = [.. mesh.Triangles, corner, corner + 2, corner + 1, corner + 1, corner + 2, corner + 3];
                }
            var strip = new SceneObject("Strip", Look).Add<MeshRenderer>();
            strip.Mesh = mesh.WithBounds();
            (strip.Material, strip.Shadows, strip.TakesShadows) = (material, ShadowMode.Off, false);
        }

        private static Vector3 Middle(IEnumerable<Vector3> ring)
        {
            var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (var at in ring) (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
            return (low + high) / 2;
        }

        /// <summary>Returns a point on the blade's middle line, which continues beyond the tip.</summary>
        private Vector3 At(float along)
        {
            var next = Math.Max(line.FindIndex(point => point.Along >= along), 1);
            if (along > line[^1].Along) next = line.Count - 1;
            var (from, to) = (line[next - 1], line[next]);
            return from.Middle + (to.Middle - from.Middle) * ((along - from.Along) / (to.Along - from.Along));
        }
    }
}
