namespace Roguelike.Feel;

public sealed partial class Gore
{
    /// <summary>A severed limb with two cut surfaces: its own, and that of the body it came from.</summary>
    private sealed class Piece
    {
        /// <summary>Metres a second squared, 1.3 times the Earth's gravity.</summary>
        private const float Gravity = 12.753f;

        /// <summary>Metres a second above which a falling limb bounces when it hits the ground.</summary>
        private const float BounceSpeed = 1.5f;

        /// <summary>Metres a second at which a limb sinks away at the end, and seconds that it takes.</summary>
        private const float SinkSpeed = .3f, SinkSeconds = 1.2f;

        /// <summary>Thickness of a cut surface as a share of its width.</summary>
        private const float CapFlatness = .35f;

        /// <summary>Drops of blood that fall from a stump each second.</summary>
        private const float DropsPerSecond = 32;

        private readonly MeshRenderer model, pieceCap, stumpCap;
        private Transform? stump;
        private Vector3 velocity, spinAxis, extents;

        /// <summary>Degrees a second about <see cref="spinAxis"/>.</summary>
        private float spin;

        /// <summary>Height at which the limb's middle comes to rest.</summary>
        private float floor;

        /// <summary>Seconds for which the limb exists.</summary>
        private float life;

        private double born;
        private bool resting;

        public Piece(Transform host, Material flesh)
        {
            Root = new SceneObject("GorePart", host).Transform;
            model = Show("Model", Root);
            pieceCap = Cap(Root);
            stumpCap = Cap(host);
            Root.Owner.SetActive(false);
            stumpCap.Owner.SetActive(false);

            MeshRenderer Cap(Transform under)
            {
                var cap = Show("GoreCap", under);
                (cap.Mesh, cap.Material) = (Primitives.Sphere, flesh);
                return cap;
            }

            static MeshRenderer Show(string name, Transform under)
            {
                var renderer = new SceneObject(name, under).Add<MeshRenderer>();
                renderer.Shadows = ShadowMode.Off;
                return renderer;
            }
        }

        public Transform Root { get; }

        public void Launch(Transform bone, Mesh mesh, Material? skin, Vector3 direction, float cutWidth, float ground)
        {
            Release();
            var (centre, scale) = (mesh.Bounds.Centre, bone.Scale);
            Root.Place(bone.PointToWorld(centre), bone.Rotation);
            Root.LocalScale = scale * PartScale;
            model.Transform.LocalPosition = pieceCap.Transform.LocalPosition = -centre;
            (model.Mesh, model.Material) = (mesh, skin);
            Vector3 capSize = new(cutWidth, CapFlatness * cutWidth, cutWidth);
            pieceCap.Transform.LocalScale = capSize / MathF.Max(scale.X * PartScale, .0001f);
            stumpCap.Transform.LocalScale = capSize;
            Root.Owner.SetActive(true);
            stumpCap.Owner.SetActive(true);

            var side = Vector3.Cross(Vector3.UnitY, direction);
            velocity = direction * Rng.Between(1.6f, 3) + side * Rng.Around(.8f) + Vector3.UnitY * Rng.Between(2.4f, 3.6f);
            spinAxis = new Vector3(Rng.Around(1), Rng.Around(1), Rng.Around(1)).Unit();
            spin = Rng.Between(420, 900);
            extents = mesh.Bounds.Extents;
            if (BloodSplats.FindGround(Root.Position + Ground.Flat(velocity) * .8f, out var point, out _)) ground = point.Y;
            floor = ground + scale.X * PartScale * MathF.Min(extents.X, MathF.Min(extents.Y, extents.Z));
            (born, life, resting, stump) = (Clock.Now, Rng.Between(4, 5), false, bone);
        }

        public void Update()
        {
            if (stump != null) Bleed(stump);
            else if (stumpCap.Owner.ActiveSelf) stumpCap.Owner.SetActive(false);
            if (Root.Owner.ActiveSelf) Fly();
        }

        /// <summary>Returns the rotation after an object has tipped over by the shortest way, so that its longest side lies level.</summary>
        private static Quaternion LieDown(Quaternion turn, Vector3 extents)
        {
            var longest = extents.X >= extents.Y && extents.X >= extents.Z ? Vector3.UnitX
                : extents.Y >= extents.Z ? Vector3.UnitY
                : Vector3.UnitZ;
            var longAxis = Vector3.Transform(longest, turn);
            var levelAxis = Ground.Flat(longAxis);
            return levelAxis.LengthSquared() < .0001f ? turn : Rotations.FromTo(longAxis, levelAxis) * turn;
        }

        private void Release()
        {
            stump = null;
            stumpCap.Owner.SetActive(false);
        }

        /// <summary>
        /// Hides the severed limb by shrinking its bone, in every frame since the animation resets it, and lets the stump bleed.
        /// </summary>
        private void Bleed(Transform bone)
        {
            bone.LocalScale = new(.001f);
            stumpCap.Transform.Place(bone.Position, bone.Rotation);
            var age = (float)(Clock.Now - born);
            if (age >= 1 || Rng.Next() >= Clock.Delta * DropsPerSecond) return;
            var outward = bone.Parent.OrNull() is { } parent ? bone.Position - parent.Position : Vector3.UnitY;
            ImpactFx.Spurt(bone.Position, outward, (1 - age) * (.65f + .35f * MathF.Sin(22 * age)), 1);
        }

        private void Fly()
        {
            var (age, seconds) = ((float)(Clock.Now - born), Clock.Delta);
            if (age > life)
            {
                Release();
                Root.Owner.SetActive(false);
                return;
            }
            if (age > life - SinkSeconds)
            {
                Root.Position -= new Vector3(0, SinkSpeed * seconds, 0);
                return;
            }
            if (resting) return;
            velocity.Y -= Gravity * seconds;
            if (spinAxis != default) Root.Rotation = Rotations.About(spinAxis, spin * seconds) * Root.Rotation;
            var at = Root.Position + velocity * seconds;
            if (at.Y < floor) Land(ref at);
            Root.Position = at;
        }

        private void Land(ref Vector3 at)
        {
            at.Y = floor;
            if (velocity.Y < -BounceSpeed)
            {
                velocity *= new Vector3(.5f, -.3f, .5f);
                spin *= .5f;
                if (Rng.Chance(.25f)) BloodSplats.Wound(at, velocity, heavy: false, .6f);
                return;
            }
            resting = true;
            Root.Rotation = LieDown(Root.Rotation, extents);
            BloodSplats.Pool(at, Root.Scale.Y * .75f);
        }
    }
}
