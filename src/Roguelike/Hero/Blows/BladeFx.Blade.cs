namespace Roguelike.Hero;

public sealed partial class BladeFx
{
    /// <summary>A blade as measured from the hand that holds it. Its effects follow its curve.</summary>
    private sealed class Blade
    {
        private const int StripParts = 8;

        /// <summary>Share of the length next to the fist that is only grip and fittings.</summary>
        private const float GripShare = .12f;

        /// <summary>Rings into which the length is divided to measure it.</summary>
        private const int Rings = 50;

        private readonly float scale;
        private readonly Vector3 axis;
        // Points in the middle of the blade, with their shares of its length. The first one is the hand.
        private readonly List<(float Along, Vector3 Middle)> middleLine = [(0, default)];

        public Blade(Transform root, Vector3 tip)
        {
            Root = root;
            axis = tip.Unit();
            scale = MathF.Max(root.Scale.X, .01f);
            // Of all that the hand holds, the weapon is the longest.
            var hand = root.Parent!;
            var weapon = hand.Owner.GetAllInChildren<MeshRenderer>().Where(held => held.Transform.Parent == hand)
                .MaxBy(static held => held.Mesh?.Bounds.Size.Z ?? 0);
            if (weapon != null && weapon.Mesh is { } mesh)
            {
                var corners = mesh.Positions.Select(at => root.PointToLocal(weapon.Transform.PointToWorld(at)));
                // Corners at about the same share of the length make a ring around the blade.
                var rings = corners.GroupBy(at => MathF.Round(Rings * Vector3.Dot(at, tip) / tip.LengthSquared()) / Rings)
                    .OrderBy(static ring => ring.Key);
                middleLine.AddRange(rings.Where(static ring => ring.Key > GripShare).Select(static ring => (ring.Key, Middle(ring))));
            }
            if (middleLine.Count == 1) middleLine.Add((1, tip));
        }

        public Transform Root { get; }

        public Vector3 Tip => middleLine[^1].Middle;

        public float Length => scale * Tip.Length();

        /// <summary>
        /// Adds two crossed bands along a part of the blade, between two shares of its length, with a given width in metres.
        /// </summary>
        public void Strip(float from, float to, float width, Material material)
        {
            var halfWidth = width / scale / 2;
            var across = Vector3.Cross(axis, MathF.Abs(axis.Y) < .9f ? Vector3.UnitY : Vector3.UnitX).Unit();
            Mesh mesh = new("BladeFx");
            foreach (var side in (ReadOnlySpan<Vector3>)[across * halfWidth, Vector3.Cross(axis, across) * halfWidth])
                for (var part = 0; part <= StripParts; part++)
                {
                    var (share, firstVertex) = (part / (float)StripParts, mesh.Positions.Length);
                    var middle = At(float.Lerp(from, to, share));
                    mesh.Positions = [.. mesh.Positions, middle - side, middle + side];
                    mesh.Uv0 = [.. mesh.Uv0, new(0, share, 0, 0), new(1, share, 0, 0)];
                    if (part < StripParts)
                        mesh.Triangles =
                        [
                            .. mesh.Triangles, firstVertex, firstVertex + 2, firstVertex + 1, firstVertex + 1, firstVertex + 2, firstVertex + 3,
                        ];
                }
            var strip = new SceneObject("Strip", Root).Add<MeshRenderer>();
            strip.Mesh = mesh.WithBounds();
            (strip.Material, strip.Shadows, strip.TakesShadows) = (material, ShadowMode.Off, false);
        }

        /// <summary>Returns the middle of the box around some points.</summary>
        private static Vector3 Middle(IEnumerable<Vector3> ring)
        {
            var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (var at in ring) (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
            return (low + high) / 2;
        }

        /// <summary>Returns a point on the blade's middle line, which continues beyond the tip.</summary>
        private Vector3 At(float along)
        {
            var next = Math.Max(middleLine.FindIndex(point => point.Along >= along), 1);
            if (along > middleLine[^1].Along) next = middleLine.Count - 1;
            var (from, to) = (middleLine[next - 1], middleLine[next]);
            return from.Middle + (to.Middle - from.Middle) * ((along - from.Along) / (to.Along - from.Along));
        }
    }
}
