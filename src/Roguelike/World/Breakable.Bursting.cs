using Content.Props;

namespace Roguelike.World;

public sealed partial class Breakable
{
    private static readonly Mesh
        Stave = Make(Breakables.Stave), Post = Make(Breakables.Post), Rail = Make(Breakables.Rail),
        Hoop = Breakables.Hoop(isLoose: true).ToMesh("Hoop"),
        Board = Breakables.Board(tarred: false).ToMesh("Board"), TarredBoard = Breakables.Board(tarred: true).ToMesh("TarredBoard"),
        PlainShard = Breakables.Shard(painted: false).ToMesh("Shard"), PaintedShard = Breakables.Shard(painted: true).ToMesh("PaintedShard");

    /// <summary>Random numbers for debris alone, which must never change where the next arena's props stand.</summary>
    private static readonly Dice Rng = new(5021);

    private static void SpawnDebris(Kind kind, Vector3 at, Quaternion facing, Vector3 push)
    {
        var right = Vector3.Transform(Vector3.UnitX, facing);
        switch (kind)
        {
            case Kind.Barrel:
                for (var i = 0; i < 8; i++)
                {
                    var outwards = Ground.Toward(45 * i);
                    Shard(Stave, WoodLook, at + .3f * outwards + .47f * Vector3.UnitY, Vector3.One, Rotations.Look(outwards), outwards);
                }
                foreach (var height in (ReadOnlySpan<float>)[.2f, .74f])
                    Shard(Hoop, WoodLook, at + height * Vector3.UnitY, Vector3.One, Quaternion.Identity, default);
                break;
            case Kind.Jar:
                for (var i = 0; i < 9; i++)
                {
                    var outwards = Ground.Toward(40 * i);
                    var spot = at + .22f * outwards + Rng.Between(.15f, .65f) * Vector3.UnitY;
                    Vector3 shardSize = new(Rng.Between(.1f, .2f), .04f, Rng.Between(.08f, .16f));
                    var rotation = Rotations.Euler(Rng.Between(0, 360), Rng.Between(0, 360), 0);
                    Shard(i % 3 == 0 ? PaintedShard : PlainShard, JarLook, spot, shardSize, rotation, outwards);
                }
                break;
            case Kind.Crate:
                for (var i = 0; i < 6; i++)
                {
                    var outwards = Ground.Toward(60 * i);
                    Shard(i % 3 == 0 ? TarredBoard : Board, WoodLook, at + .3f * outwards + (.2f + .08f * i) * Vector3.UnitY, Vector3.One,
                        facing * Rotations.About(Vector3.UnitY, 60 * i), outwards);
                }
                break;
            default:
                // A fence falls into its three posts, and four pieces of its two rails.
                for (var i = -1; i <= 1; i++)
                    Shard(Post, WoodLook, at + 1.2f * i * right + .55f * Vector3.UnitY, Vector3.One, facing, .5f * i * right);
                for (var i = 0; i < 4; i++)
                    Shard(Rail, WoodLook, at + (-.97f + .65f * i) * right + (i % 2 == 0 ? .75f : .38f) * Vector3.UnitY, Vector3.One, facing, default);
                break;
        }

        void Shard(Mesh mesh, Material? material, Vector3 place, Vector3 size, Quaternion rotation, Vector3 outward)
        {
            SceneObject piece = new("Debris");
            piece.Transform.Place(place, rotation);
            piece.Transform.LocalScale = size;
            var renderer = piece.Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material, renderer.Shadows) = (mesh, material, ShadowMode.Off);
            var velocity = push * Rng.Between(2, 4.2f) + outward * Rng.Between(1.2f, 2.6f) + Vector3.UnitY * Rng.Between(2, 4.5f);
            Vector3 spin = new(Rng.Around(540), Rng.Around(360), Rng.Around(540));
            piece.Add<Debris>().Launch(velocity, spin, at.Y, Rng.Between(2.8f, 3.6f));
        }
    }

    /// <summary>A piece that tumbles, comes to rest and shrinks away. It collides only with the ground.</summary>
    public sealed class Debris : Component
    {
        /// <summary>Seconds at the end of its life in which a piece shrinks away.</summary>
        private const float ShrinkSeconds = .6f;

        private Vector3 velocity, spin, size;

        /// <summary>The piece's own axis along which it is thinnest. On the ground it lies on that side.</summary>
        private Vector3 thinAxis;

        /// <summary>Height at which the piece's middle comes to rest.</summary>
        private float floor;

        /// <summary>Seconds for which the piece exists, and those of them that are over.</summary>
        private float life, age;

        /// <param name="angularVelocity">Degrees a second about the world's axes.</param>
        public void Launch(Vector3 initialVelocity, Vector3 angularVelocity, float groundY, float lifetime)
        {
            (velocity, spin, life, size) = (initialVelocity, angularVelocity, lifetime, Transform.LocalScale);
            var renderer = Get<MeshRenderer>();
            var dimensions = renderer != null ? renderer.LocalBounds.Size * size : size;
            var thickness = MathF.Min(dimensions.X, MathF.Min(dimensions.Y, dimensions.Z));
            floor = groundY + thickness / 2 + .02f;
            thinAxis = dimensions.Y == thickness ? Vector3.UnitY : dimensions.X == thickness ? Vector3.UnitX : Vector3.UnitZ;
        }

        protected override void OnUpdate()
        {
            var seconds = Clock.Delta;
            age += seconds;
            if (age >= life)
            {
                Owner.Destroy();
                return;
            }
            velocity += PhysicsSpace.Main.Gravity * seconds;
            var place = Transform.Position + velocity * seconds;
            if (place.Y < floor)
            {
                place.Y = floor;
                if (velocity.Y < 0)
                {
                    velocity = new(velocity.X * .55f, velocity.Y < -1.2f ? -.3f * velocity.Y : 0, velocity.Z * .55f);
                    spin *= .5f;
                }
            }
            var rotation = Quaternion.Normalize(Rotations.Euler(spin * seconds) * Transform.Rotation);
            Transform.Place(place, place.Y > floor ? rotation : TipFlat(rotation, seconds));
            Transform.LocalScale = size * Math.Clamp((life - age) / ShrinkSeconds, 0, 1);
        }

        /// <summary>Returns the rotation of a piece on the ground, tipped a step further onto its flat side.</summary>
        private Quaternion TipFlat(Quaternion turn, float seconds)
        {
            var upright = Vector3.Transform(thinAxis, turn);
            var flat = Rotations.FromTo(upright, upright.Y < 0 ? -Vector3.UnitY : Vector3.UnitY) * turn;
            return Quaternion.Slerp(turn, flat, MathF.Min(12 * seconds, 1));
        }
    }
}
