using System.Numerics;
using Content.Shaping;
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
    /// <summary>Seconds that the tower hangs before it falls.</summary>
    private const float HangSeconds = .55f;

    /// <summary>Seconds from the beginning until the embers are cold.</summary>
    private const float GlowSeconds = 15;

    /// <summary>Seconds from the beginning until no more smoke rises from them.</summary>
    private const float SmokeSeconds = GlowSeconds + 3;

    /// <summary>Seconds from the beginning until the rubble starts to sink into the ground.</summary>
    private const float LieSeconds = 26;

    /// <summary>Seconds from the beginning until everything is gone.</summary>
    private const float LifetimeSeconds = 31;

    /// <summary>Metres a second squared. The tower falls a little faster than a stone, which looks heavier.</summary>
    private const float Gravity = 11;

    /// <summary>Metres that the tower leans for each metre of its height, one second after it began to fall.</summary>
    private const float LeanRate = .2f;

    private static readonly PropertyId Start = "_Start", Share = "_Share";
    private static readonly Vector3 Dust = new(.6f, .52f, .41f);

    /// <summary>Dust of a falling tower, by the tower's height in decimetres.</summary>
    private static readonly Dictionary<int, Mesh> Clouds = [];

    private static readonly Lazy<Mesh> Embers = new(static () =>
    {
        Dice dice = new(77);
        var flames = new Vector4[14];
        for (var i = 0; i < flames.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * Spiral.Step);
            var distance = .8f + i * .27f;
            flames[i] = new(sin * distance, .5f, cos * distance, dice.Between(.5f, 1.3f));
        }
        return Blaze.Make(78, flames);
    });

    private static readonly Lazy<Mesh> Smoke = new(static () =>
        Puffs.Column(seed: 79, count: 14, radius: 2, riseSpeed: 1.7f, puffSize: 1));

    private SceneObject falling = null!;
    private Light glow = null!;
    private Material fires = null!;
    private Vector3 startPosition;
    private Quaternion startRotation;
    private Vector2 lean;
    private float landingTime;
    private double began;
    private MeshRenderer smoke = null!;

    /// <param name="radius">Metres up to which the blast causes damage.</param>
    /// <param name="height">Height of the tower.</param>
    public static void Begin(Structure tower, float radius, float height)
    {
        var at = tower.Transform.Position;
        var fall = new SceneObject("Downfall").Add<TowerCollapse>();
        fall.Transform.Place(at, tower.Transform.Rotation);
        (fall.falling, fall.startPosition, fall.startRotation, fall.began) = (tower.Owner, at, tower.Transform.Rotation, Clock.Now);
        fall.landingTime = LandingTime(height);
        // The same place always gives the same direction. The tower falls towards the camera or to the side, where it is seen best.
        var (sin, cos) = MathF.SinCos(at.X * 1.7f + at.Z);
        fall.lean = Vector2.Normalize(new(sin * 1.4f, -1 - .3f * cos)) * LeanRate;
        tower.IsLit = false;
        fall.Show(tower, height);
        Blast.Spawn(at, radius, MathF.Min(height, 5));
        fall.Owner.Destroy(LifetimeSeconds);
    }

    /// <summary>Returns the seconds from the beginning until the roof of a tower hits the ground.</summary>
    private static float LandingTime(float height) => HangSeconds + MathF.Sqrt(2 * height / Gravity);

    protected override void OnUpdate()
    {
        var age = (float)(Clock.Now - began);
        if (falling != null) Drop(age);
        var remaining = Math.Clamp((GlowSeconds - age) / (GlowSeconds - landingTime), 0, 1) * Smooth.Step(landingTime - .4f, landingTime + .6f, age);
        fires.Set(Share, remaining);
        (glow.Intensity, glow.Enabled) = (1.5f * remaining * (.9f + .1f * MathF.Sin(age * 11)), remaining > 0);
        smoke.Enabled = age > landingTime && age < SmokeSeconds + Puffs.ColumnLifetime;
    }

    /// <summary>Moves the building's object, which still casts the shadow and carries the weapons, down with the falling pieces.</summary>
    private void Drop(float age)
    {
        if (age > landingTime)
        {
            falling.Destroy();
            return;
        }
        var fallTime = MathF.Max(age - HangSeconds, 0);
        var tilt = lean * (fallTime * fallTime + .06f * MathF.Pow(MathF.Min(age / HangSeconds, 1), 2));
        falling.Transform.Position = startPosition - new Vector3(0, Gravity / 2 * fallTime * fallTime, 0);
        falling.Transform.Rotation = Rotations.About(Vector3.Normalize(new(tilt.Y, 0, -tilt.X)), MathF.Atan(tilt.Length()) / Angles.ToRadians)
            * startRotation;
    }

    private void Show(Structure tower, float height)
    {
        var localLean = Vector3.Transform(new(lean.X, 0, lean.Y), Quaternion.Inverse(startRotation));
        var stone = tower.Break(Transform);
        stone.Set("_Lean", new Vector4(localLean.X, localLean.Z, 0, 0));
        stone.Set("_Hangs", HangSeconds);
        stone.Set("_Gravity", Gravity);
        stone.Set("_Lies", LieSeconds);

        if (!Clouds.TryGetValue((int)(height * 10), out var cloud)) Clouds[(int)(height * 10)] = cloud = Billows(height);
        var dust = Puffs.Material(Colour.White);
        dust.Set(Start, Clock.ToShaderTime(began));
        Transform.ShowUnshadowed(cloud, dust);
        fires = new(Blaze.Material) { Name = "Embers" };
        Transform.ShowUnshadowed(Embers.Value, fires);
        smoke = Transform.ShowUnshadowed(Smoke.Value, Puffs.Material(new(.34f, .32f, .31f, .6f)));
        smoke.Kindle(began + landingTime, SmokeSeconds - landingTime);
        glow = new SceneObject("Glow", Transform).Add<Light>();
        glow.Transform.LocalPosition = new(0, 1.6f, 0);
        (glow.Colour, glow.Range) = (new(1, .5f, .2f), 13);
        OnUpdate();
    }

    /// <summary>
    /// Makes the dust, which shoots out of the cracking walls, wells up as floor after floor comes down, and rolls away from the fallen
    /// roof.
    /// </summary>
    private static Mesh Billows(float height)
    {
        const int cracks = 10, floors = 20, roof = 24;
        var landingTime = LandingTime(height);
        Dice dice = new(76);
        return Puffs.Make("Downfall", cracks + floors + roof, i =>
        {
            var (sin, cos) = MathF.SinCos(i * Spiral.Step + dice.Around(.3f));
            if (i < cracks) return new Puff
            {
                From = new(sin * 2.2f, height * (.15f + .7f * i / cracks), cos * 2.2f), Velocity = new(sin * 7, dice.Around(1), cos * 7), Drag = 4,
                Delay = .08f + .35f * i / cracks, Lifetime = dice.Between(.8f, 1.3f), StartSize = .3f, EndSize = dice.Between(1.1f, 1.6f),
                Tint = new(Dust * dice.Between(1, 1.15f), .8f), Wind = .3f,
            };
            if (i < cracks + floors)
            {
                var share = (i - cracks + .5f) / floors;
                return new Puff
                {
                    From = new(sin * 1.6f, .6f, cos * 1.6f),
                    Velocity = new(sin * dice.Between(3, 9), dice.Between(3, 5 + height * .35f), cos * dice.Between(3, 9)), Drag = 1.9f,
                    Delay = HangSeconds + (landingTime - HangSeconds) * MathF.Sqrt(share), Lifetime = dice.Between(2.2f, 3.6f), StartSize = 1.1f,
                    EndSize = dice.Between(3, 4.6f), Tint = new(Dust * dice.Between(.88f, 1.06f), .8f), Wind = .8f,
                };
            }
            return new Puff
            {
                From = new(sin * 3, .4f, cos * 3), Velocity = new(sin * 17, dice.Between(.3f, 1.5f), cos * 17),
                Drag = 2.4f, Delay = landingTime + dice.Between(-.1f, .06f), Lifetime = dice.Between(1.5f, 2.4f), StartSize = 1.2f,
                EndSize = dice.Between(3, 4), Tint = new(Dust * dice.Between(.95f, 1.1f), .5f), Wind = .5f,
            };
        }, new(new(-14, -2, -14), new(16, height + 14, 16)));
    }
}
