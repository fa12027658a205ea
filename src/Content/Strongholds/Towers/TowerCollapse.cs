using System.Numerics;
using Content.Strongholds.Fire;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Towers;

/// <summary>
/// Fall of a tower. A blast tears out its foot and shows how far it causes damage; the tower hangs for a moment, leans, and falls into
/// its own dust. Afterwards stones roll to rest, embers glow in the rubble, and thin smoke stands over the place.
/// </summary>
internal sealed class TowerCollapse : Component
{
    private const float Hangs = .55f, Gravity = 11, Lies = 26, Glows = 15, Gone = 31;

    /// <summary>Metres that the tower leans for each metre of its height, one second after it began to fall.</summary>
    private const float Leans = .2f;

    private static readonly PropertyId Start = "_Start", Share = "_Share";
    private static readonly Vector3 Dust = new(.6f, .52f, .41f);
    private static readonly Dictionary<int, Mesh> Clouds = [];

    private static readonly Lazy<Mesh> Embers = new(static () =>
    {
        Dice dice = new(77);
        var spots = new Vector4[14];
        for (var i = 0; i < spots.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            spots[i] = new(sin * (.8f + i * .27f), .5f, cos * (.8f + i * .27f), dice.Between(.5f, 1.3f));
        }
        return Blaze.Make(78, spots);
    });

    private static readonly Lazy<Mesh> Smoke = new(static () => Puffs.Column(79, 14, 2, 1.7f, 1));

    private SceneObject falling = null!;
    private Light glow = null!;
    private Material fires = null!;
    private Vector3 stood;
    private Quaternion turn;
    private Vector2 lean;
    private float lands;
    private double began;
    private MeshRenderer smoke = null!;

    /// <param name="radius">Metres up to which the blast causes damage.</param>
    /// <param name="high">Height of the tower.</param>
    public static void Begin(Structure tower, float radius, float high)
    {
        var at = tower.Transform.Position;
        var fall = new SceneObject("Downfall").Add<TowerCollapse>();
        fall.Transform.Place(at, tower.Transform.Rotation);
        (fall.falling, fall.stood, fall.turn, fall.began) = (tower.Owner, at, tower.Transform.Rotation, Clock.Now);
        fall.lands = Hangs + MathF.Sqrt(2 * high / Gravity);
        // The tower falls towards the camera or to the side, where it is seen best.
        var (sin, cos) = MathF.SinCos(at.X * 1.7f + at.Z);
        fall.lean = Vector2.Normalize(new(sin * 1.4f, -1 - .3f * cos)) * Leans;
        tower.IsLit = false;
        fall.Show(tower, high);
        Blast.Spawn(at, radius, MathF.Min(high, 5));
        fall.Owner.Destroy(Gone);
    }

    protected override void OnUpdate()
    {
        var age = (float)(Clock.Now - began);
        if (falling != null) Drop(age);
        var left = Math.Clamp((Glows - age) / (Glows - lands), 0, 1) * Smooth.Step(lands - .4f, lands + .6f, age);
        fires.Set(Share, left);
        (glow.Intensity, glow.Enabled) = (1.5f * left * (.9f + .1f * MathF.Sin(age * 11)), left > 0);
        smoke.Enabled = age > lands && age < Glows + 3;
    }

    /// <summary>Moves the building's object, which still casts the shadow and carries the weapons, down with the falling pieces.</summary>
    private void Drop(float age)
    {
        if (age > lands)
        {
            falling.Destroy();
            return;
        }
        var free = MathF.Max(age - Hangs, 0);
        var tilt = lean * (free * free + .06f * MathF.Pow(MathF.Min(age / Hangs, 1), 2));
        falling.Transform.Position = stood - new Vector3(0, Gravity / 2 * free * free, 0);
        falling.Transform.Rotation = Rotations.About(Vector3.Normalize(new(tilt.Y, 0, -tilt.X)), MathF.Atan(tilt.Length()) / Angles.ToRadians) * turn;
    }

    private void Show(Structure tower, float high)
    {
        var own = Vector3.Transform(new(lean.X, 0, lean.Y), Quaternion.Inverse(turn));
        var stone = tower.Break(Transform);
        stone.Set("_Lean", new Vector4(own.X, own.Z, 0, 0));
        stone.Set("_Hangs", Hangs);
        stone.Set("_Gravity", Gravity);
        stone.Set("_Lies", Lies);

        if (!Clouds.TryGetValue((int)(high * 10), out var cloud)) Clouds[(int)(high * 10)] = cloud = Billows(high);
        var dust = Puffs.Material(Colour.White);
        dust.Set(Start, Clock.ToShaderTime(began));
        Transform.ShowUnshadowed(cloud, dust);
        fires = new(Blaze.Material) { Name = "Embers" };
        Transform.ShowUnshadowed(Embers.Value, fires);
        smoke = Transform.ShowUnshadowed(Smoke.Value, Puffs.Material(new(.34f, .32f, .31f, .6f)));
        glow = new SceneObject("Glow", Transform).Add<Light>();
        glow.Transform.LocalPosition = new(0, 1.6f, 0);
        (glow.Colour, glow.Range) = (new(1, .5f, .2f), 13);
        OnUpdate();
    }

    /// <summary>
    /// Makes the dust, which shoots out of the cracking walls, wells up as floor after floor comes down, and rolls away from the fallen
    /// roof.
    /// </summary>
    private static Mesh Billows(float high)
    {
        const int cracks = 10, floors = 20, last = 24;
        var lands = Hangs + MathF.Sqrt(2 * high / Gravity);
        Dice dice = new(76);
        return Puffs.Make("Downfall", cracks + floors + last, i =>
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + dice.Around(.3f));
            if (i < cracks) return new Puff
            {
                From = new(sin * 2.2f, high * (.15f + .7f * i / cracks), cos * 2.2f), Throw = new(sin * 7, dice.Around(1), cos * 7), Drag = 4,
                Wait = .08f + .35f * i / cracks, Life = dice.Between(.8f, 1.3f), Small = .3f, Large = dice.Between(1.1f, 1.6f),
                Tint = new(Dust * dice.Between(1, 1.15f), .8f), Wind = .3f,
            };
            if (i < cracks + floors)
            {
                var share = (i - cracks + .5f) / floors;
                return new Puff
                {
                    From = new(sin * 1.6f, .6f, cos * 1.6f),
                    Throw = new(sin * dice.Between(3, 9), dice.Between(3, 5 + high * .35f), cos * dice.Between(3, 9)), Drag = 1.9f,
                    Wait = Hangs + (lands - Hangs) * MathF.Sqrt(share), Life = dice.Between(2.2f, 3.6f), Small = 1.1f,
                    Large = dice.Between(3, 4.6f), Tint = new(Dust * dice.Between(.88f, 1.06f), .8f), Wind = .8f,
                };
            }
            return new Puff
            {
                From = new(sin * 3, .4f, cos * 3), Throw = new(sin * 17, dice.Between(.3f, 1.5f), cos * 17),
                Drag = 2.4f, Wait = lands + dice.Between(-.1f, .06f), Life = dice.Between(1.5f, 2.4f), Small = 1.2f, Large = dice.Between(3, 4),
                Tint = new(Dust * dice.Between(.95f, 1.1f), .5f), Wind = .5f,
            };
        }, new(new(-14, -2, -14), new(16, high + 14, 16)));
    }
}
