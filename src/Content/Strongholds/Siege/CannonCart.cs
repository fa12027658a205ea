using System.Numerics;
using Content.Bodies;
using Content.Clips;
using Content.Motion;
using Content.Shaders;
using Content.Strongholds.Fire;
using Content.Strongholds.Walls;
using Engine;
using Engine.Animation;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Siege;

/// <summary>Cannon of the foes on two wheels, with the thrall who pushes, aims and loads it. It shoots along the z axis.</summary>
[Order(50)]
public sealed class CannonCart : Component
{
    /// <summary>Radius of the wheels in metres, as their model has it.</summary>
    private const float WheelRadius = .73f;

    /// <summary>Metres that a shot throws the barrel back.</summary>
    private const float RecoilDistance = .22f;

    /// <summary>Metres in one frame beyond which the cart was put somewhere else, so its wheels don't turn.</summary>
    private const float LongestStep = 5;

    /// <summary>How far the gait of the thrall lies between his walk and his run, since he pushes with long steps.</summary>
    private const float GaitShare = .25f;

    /// <summary>Metres a second at which he walks when these steps are played at their usual rate.</summary>
    private const float WalkSpeed = 1.61f;

    /// <summary>Metres a second above which he starts to walk, and below which he stops.</summary>
    private const float StartSpeed = .3f, StopSpeed = .1f;

    /// <summary>Most times their usual rate at which his steps are played, however fast a turning cart swings him around.</summary>
    private const float MaxRate = 1.7f;

    /// <summary>Seconds in which he changes between standing and walking.</summary>
    private const float WalkFade = .2f;

    // All these places are relative to the cart.

    /// <summary>Places of the hands that push the cart.</summary>
    private static readonly Vector3 LeftGrip = new(-.4f, 1.12f, -1.16f), RightGrip = new(.4f, 1.12f, -1.16f);

    /// <summary>Place from which the right hand fetches powder and balls.</summary>
    private static readonly Vector3 Charges = new(.48f, 1.22f, -1.48f);

    /// <summary>Place of the barrel while it isn't thrown back.</summary>
    private static readonly Vector3 BarrelRest = new(0, 1.02f, .1f);

    /// <summary>Place of the barrel's mouth.</summary>
    private static readonly Vector3 Mouth = new(0, 1.2f, 1.75f);

    private static readonly Lazy<(Body Body, AnimationSet Animations)> Crew = new(static () =>
    {
        var body = BodyBuilder.Build([Roster.Thrall(2)])[0];
        return (body with { Gear = [] }, AnimationBuilder.Of(AllBodyClips.All["Thrall"], body.Skeleton, overLegs: false));
    });

    private static readonly Lazy<(Mesh Cart, Mesh Wheel, Mesh Barrel)> Parts = new(static () =>
        (CannonCartModels.Cart().ToMesh("Cart"), CannonCartModels.Wheel().ToMesh("Wheel"), CannonCartModels.Barrel().ToMesh("Barrel")));
    private static readonly Lazy<Mesh> Smoke = new(MuzzleSmoke);

    private readonly Transform[] wheels = new Transform[2];
    private Transform barrel = null!, crew = null!;
    private Transform[] leftArm = [], rightArm = [];
    private Animator animator = null!;
    private MeshRenderer smoke = null!;
    private Vector3 lastPosition, lastCrewPosition;
    private bool isWalking;
    private double shotAt = double.NegativeInfinity;

    /// <summary>Place from which its balls are shot.</summary>
    public Transform Muzzle { get; private set; } = null!;

    /// <summary>Seconds since the last shot.</summary>
    public float ShotAge => (float)(Clock.Now - shotAt);

    /// <summary>Speed at which the cart rolls, in metres a second.</summary>
    public float Speed { get; private set; }

    /// <summary>Metres that its wheels have rolled; backwards counts below 0.</summary>
    public float Travel { get; private set; }

    /// <summary>Makes the crew and the meshes that all carts share. It takes a while, and may be called from any thread.</summary>
    public static void Prepare() => _ = (Crew.Value, Parts.Value, Smoke.Value);

    /// <summary>Shows a shot, with its recoil and reloading. The caller creates the ball.</summary>
    public void Fire()
    {
        shotAt = Clock.Now;
        smoke.Material!.Set("_Start", Clock.ToShaderTime(Clock.Now));
        smoke.Enabled = true;
    }

    /// <summary>Destroys the cart when its powder explodes. The wreck remains for the given number of seconds, without its crew.</summary>
    public void Wreck(float seconds)
    {
        crew.Owner.Destroy();
        smoke.Owner.Destroy();
        wheels[1].PlaceLocally(new(2.1f, .12f, -.6f), Rotations.Euler(8, 30, 84));
        barrel.PlaceLocally(BarrelRest + new Vector3(.25f, -.6f, .5f), Rotations.Euler(14, 24, 30));
        Transform.Rotation *= Rotations.Euler(0, 0, -13);
        Transform.SetParent(null);
        (Enabled, Speed) = (false, 0);
        Owner.Destroy(seconds);
    }

    protected override void OnCreate()
    {
        var parts = Parts.Value;
        Transform.Show(parts.Cart, Model.Solid);
        for (var side = 0; side < 2; side++)
            wheels[side] = Transform.Show(parts.Wheel, Model.Solid, new(side * 1.7f - .85f, WheelRadius, .05f)).Transform;
        barrel = Transform.Show(parts.Barrel, Model.Solid, BarrelRest).Transform;
        smoke = Transform.ShowUnshadowed(Smoke.Value, Puffs.Material(Colour.White, burns: true), Mouth);
        smoke.Enabled = false;
        Muzzle = new SceneObject("Muzzle", Transform).Transform;
        Muzzle.LocalPosition = Mouth;

        crew = new SceneObject("Crew", Transform).Transform;
        crew.PlaceLocally(new(0, 0, -1.72f), Quaternion.Identity);
        crew.LocalScale = new(1.1f);
        var (body, animations) = Crew.Value;
        body.Spawn(crew, animations, new(ContentShaders.Find("Roguelike/Character")));
        animator = crew.Owner.Get<Animator>()!;
        animator.MoveSpeed = GaitShare;
        leftArm = [.. Limb("Left")];
        rightArm = [.. Limb("Right")];
        (lastPosition, lastCrewPosition) = (Transform.Position, crew.Position);

        IEnumerable<Transform> Limb(string side) => new[] { "Arm", "ForeArm", "Hand" }.Select(part =>
            crew.Descendant(side + part)!);
    }

    protected override void OnLateUpdate()
    {
        var step = Transform.Position - lastPosition;
        lastPosition = Transform.Position;
        if (step.LengthSquared() < LongestStep * LongestStep) Travel += Vector3.Dot(step, Transform.Forward);
        foreach (var wheel in wheels)
            wheel.LocalRotation = Rotations.About(Vector3.UnitX, CannonCartMotion.WheelAngle(Travel, WheelRadius));
        barrel.LocalPosition = BarrelRest - Vector3.UnitZ * (RecoilDistance * CannonCartMotion.Recoil(ShotAge));
        Speed = Clock.Delta > 0 ? step.Length() / Clock.Delta : 0;
        WalkCrew();

        // The elbows point outwards. The right hand fetches powder and ball after a shot.
        var reach = CannonCartMotion.ReloadReach(ShotAge);
        CannonCartMotion.Grip(leftArm[0], leftArm[1], leftArm[2], Transform.PointToWorld(LeftGrip),
            crew.Position - Transform.Right * 2 + Transform.Up);
        CannonCartMotion.Grip(rightArm[0], rightArm[1], rightArm[2], Transform.PointToWorld(Vector3.Lerp(RightGrip, Charges, reach)),
            crew.Position + Transform.Right * 2 + Transform.Up * .6f);
    }

    /// <summary>Lets the thrall walk as fast as the cart takes him along.</summary>
    private void WalkCrew()
    {
        // In a pause he stays in the middle of his step.
        if (Clock.Delta <= 0) return;
        var speed = Vector3.Distance(crew.Position, lastCrewPosition) / Clock.Delta;
        lastCrewPosition = crew.Position;
        animator.MoveRate = MathF.Min(speed / WalkSpeed, MaxRate);
        if (isWalking == speed > (isWalking ? StopSpeed : StartSpeed)) return;
        isWalking = !isWalking;
        animator.CrossFade(isWalking ? AnimationSet.Move : AnimationSet.Idle, WalkFade);
    }

    /// <summary>Makes a tongue of fire, and smoke that the shot drives ahead.</summary>
    private static Mesh MuzzleSmoke()
    {
        const int smoke = 12, fire = 7;
        Dice dice = new(21);
        return Puffs.Make("MuzzleSmoke", smoke + fire, i =>
        {
            if (i < smoke) return new Puff
            {
                Velocity = new(dice.Around(1.3f), dice.Between(-.2f, 1.2f), dice.Between(1, 8)), Drag = 4, Delay = dice.Between(0, .1f),
                Lifetime = dice.Between(1.4f, 2.4f), StartSize = .3f, EndSize = dice.Between(.9f, 1.5f), Tint = Tint(), Wind = 1,
            };
            return new Puff
            {
                Velocity = new(dice.Around(1.3f), dice.Between(-.2f, 1.2f), 2 + 2 * (i - smoke)), Drag = 4, Delay = -.05f,
                Lifetime = .42f, StartSize = .3f, EndSize = .62f, Tint = Tint(), Wind = 1, Heat = 1.2f,
            };
        }, new(new(-3, -2, -1), new(4, 5, 7)));

        Vector4 Tint() => new(new Vector3(.44f, .43f, .43f) * dice.Between(.85f, 1.1f), .85f);
    }
}
