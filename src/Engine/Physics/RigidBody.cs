using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>
/// Moves its object through the air as a throw does, and reports when its collider strikes something solid. Nothing slows the object on
/// the way, so that it is at the end of a throw exactly when it should be.
/// </summary>
[OnlyOne]
[Order(int.MinValue)]   // before everything that reads the object's place
public sealed class RigidBody : Component
{
    /// <summary>The fastest spin that the body takes, in radians per second.</summary>
    private const float TopSpin = 20;

    private Vector3 velocity;

    /// <summary>Place and rotation after the last step of physics.</summary>
    private Vector3 place;
    private Quaternion rotation;

    /// <summary>Place and rotation after the step before.</summary>
    private Vector3 previousPlace;
    private Quaternion previousRotation;

    /// <summary>Place and rotation that this component last gave the object. If it has others, other code has moved it since.</summary>
    private Vector3 shownPlace;
    private Quaternion shownRotation;

    private Collider? shape;

    /// <summary>The collider that the last step struck, which is reported only once.</summary>
    private Collider? lastTouched;

    /// <summary>The collider that the throw began in, until the body has left it.</summary>
    private Collider? startedIn;

    /// <summary>Whether a throw has begun since the last step.</summary>
    private bool launched;

    /// <summary>In kilograms.</summary>
    public float Mass { get; set; } = 1;

    /// <summary>In metres per second.</summary>
    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            velocity = value;
            Rebase();
        }
    }

    /// <summary>The axis of rotation; its length is the speed in radians per second.</summary>
    public Vector3 Spin { get; set; }

    public bool HasGravity { get; set; } = true;

    /// <summary>Whether the body is kept from turning by itself.</summary>
    public bool IsRotationFrozen { get; set; }

    /// <summary>The first collider on the object or below it.</summary>
    internal Collider? Shape => shape.OrNull() ?? (shape = Owner.GetInChildren<Collider>());

    /// <summary>Returns the velocity that carries something thrown now to a place after so many seconds.</summary>
    public static Vector3 Throw(Vector3 from, Vector3 to, float seconds) =>
        (to - from) / seconds - PhysicsSpace.Main.Gravity * (seconds / 2);

    internal void Step(float seconds)
    {
        if (Transform.Position != shownPlace) Rebase();
        previousPlace = place;
        var pull = HasGravity ? PhysicsSpace.Main.Gravity : Vector3.Zero;
        var way = velocity * seconds + pull * (seconds * seconds / 2);
        velocity += pull * seconds;
        Turn(seconds);
        if (Shape is { Row: >= 0, IsTrigger: false } own && Meets(own, way, out var hit)) Strike(own, way, hit);
        else
        {
            place += way;
            lastTouched = null;
        }
        Show(place);
    }

    protected override void OnEnable()
    {
        Rebase();
        PhysicsSpace.Main.Add(this);
    }

    protected override void OnDisable() => PhysicsSpace.Main.Remove(this);

    /// <summary>Shows the object at its true place, where the fixed calls and the step of physics need it.</summary>
    protected override void OnFixedUpdate()
    {
        if (Transform.Position == shownPlace) Show(place);
        if (Transform.Rotation == shownRotation) Show(rotation);
    }

    /// <summary>Shows the object on its way from one step to the next, so that it flies evenly at any frame rate.</summary>
    protected override void OnUpdate()
    {
        if (Transform.Position == shownPlace) Show(Vector3.Lerp(previousPlace, place, Clock.FixedStepShare));
        if (Transform.Rotation == shownRotation) Show(Quaternion.Slerp(previousRotation, rotation, Clock.FixedStepShare));
    }

    /// <summary>
    /// Finds what the body strikes on its way. A throw begins inside the thrower as often as not, so the collider that it begins in
    /// doesn't count until the body has left it.
    /// </summary>
    private bool Meets(Collider own, Vector3 way, out Hit hit)
    {
        var probe = own.AsProbe();
        if (launched || startedIn is not null) startedIn = PhysicsSpace.Main.Holds(own, probe, out var around) ? around.Collider : null;
        launched = false;
        return PhysicsSpace.Main.Blocks(own, probe, way, out hit, startedIn);
    }

    private void Turn(float seconds)
    {
        if (Transform.Rotation != shownRotation) rotation = Transform.Rotation;
        previousRotation = rotation;
        Spin = Spin.ClampLength(TopSpin);
        if (IsRotationFrozen || Spin == Vector3.Zero) return;
        rotation = Quaternion.Normalize(Rotations.About(Spin, Spin.Length() * seconds * Angles.ToDegrees) * rotation);
        Show(rotation);
    }

    /// <summary>
    /// Stops the body at the collider that it struck, and lets it go on along the surface; another thrown body takes over its share of
    /// the push.
    /// </summary>
    private void Strike(Collider own, Vector3 way, in Hit hit)
    {
        place += way.Unit() * hit.Distance;
        var shared = 0f;
        if (hit.Collider.Owner.GetInParents<RigidBody>() is { } other)
        {
            var theirs = Vector3.Dot(other.velocity, hit.Normal);
            shared = (Vector3.Dot(velocity, hit.Normal) * Mass + theirs * other.Mass) / (Mass + other.Mass);
            other.velocity += hit.Normal * (shared - theirs);
        }
        velocity = velocity.Along(hit.Normal) + hit.Normal * shared;
        if (ReferenceEquals(lastTouched, hit.Collider)) return;
        lastTouched = hit.Collider;
        PhysicsSpace.Main.Struck(this, own, hit.Collider);
    }

    private void Rebase()
    {
        place = previousPlace = shownPlace = Transform.Position;
        launched = true;
    }

    private void Show(Vector3 at)
    {
        Transform.Position = at;
        shownPlace = Transform.Position;
    }

    private void Show(Quaternion turned)
    {
        Transform.Rotation = turned;
        shownRotation = Transform.Rotation;
    }
}
