using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>An object's position, rotation and scale relative to its parent, and its place in the scene's tree.</summary>
public sealed class Transform : Component
{
    private readonly List<Transform> children = [];
    private Vector3 localPosition, localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Quaternion rotation = Quaternion.Identity;
    private Matrix4x4 toWorld = Matrix4x4.Identity;
    private bool isStale;

    /// <summary>Called when the place in the world has changed, and not again until that place was read.</summary>
    internal Action<Transform>? Moved { get; set; }

    public Transform? Parent { get; private set; }

    /// <summary>The topmost ancestor, or the transform itself when it has no parent.</summary>
    public Transform Root => Parent is null ? this : Parent.Root;

    public ReadOnlySpan<Transform> Children => CollectionsMarshal.AsSpan(children);

    public int ChildCount => children.Count;

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            Invalidate();
        }
    }

    public Matrix4x4 ToWorld
    {
        get
        {
            if (isStale) UpdateWorld();
            return toWorld;
        }
    }

    public Matrix4x4 ToLocal => Matrix4x4.Invert(ToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Vector3.Transform(value, Parent.ToLocal);
    }

    public Quaternion Rotation
    {
        get
        {
            if (isStale) UpdateWorld();
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * value);
    }

    /// <summary>Lengths of the three local axes in the world.</summary>
    public Vector3 Scale => ScaleOf(ToWorld);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>The index among the siblings; setting it moves the object there.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    private List<Transform> Siblings => Parent?.children ?? Owner.Scene.RootList;

    public void Place(Vector3 position, Quaternion turn)
    {
        Position = position;
        Rotation = turn;
    }

    public void PlaceLocally(Vector3 position, Quaternion turn)
    {
        localPosition = position;
        localRotation = turn;
        Invalidate();
    }

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 PointToLocal(Vector3 point) => Vector3.Transform(point, ToLocal);

    /// <summary>Rotates a direction without moving or stretching it.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    /// <summary>Moves the object under another one, or to the root of its scene.</summary>
    /// <param name="keepWorldPlace">True keeps its place in the world, false its place relative to the parent.</param>
    public void SetParent(Transform? parent, bool keepWorldPlace = true)
    {
        if (ReferenceEquals(parent, Parent)) return;
        if (parent is not null && parent.IsUnder(this))
            throw new InvalidOperationException($"\"{Name}\" can't hang under its own child \"{parent.Name}\".");
        var place = ToWorld;
        var turn = Rotation;
        Siblings.Remove(this);
        var scene = parent?.Owner.Scene ?? Owner.Scene;
        Parent = parent;
        if (!ReferenceEquals(scene, Owner.Scene)) Owner.MoveTo(scene);
        Siblings.Add(this);
        if (keepWorldPlace) KeepWorldPlace(place, turn);
        Invalidate();
        Owner.RefreshActive();
    }

    /// <summary>Whether this transform is <paramref name="above"/> or one of its descendants.</summary>
    public bool IsUnder(Transform? above)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (ReferenceEquals(at, above)) return true;
        return false;
    }

    /// <summary>Returns the direct child of that name; slashes make it a path.</summary>
    public Transform? Child(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path.AsSpan() : path.AsSpan(0, slash);
        foreach (var child in children)
            if (name.SequenceEqual(child.Name)) return slash < 0 ? child : child.Child(path[(slash + 1)..]);
        return null;
    }

    /// <summary>Returns the first object of that name among this one and its descendants.</summary>
    public Transform? Descendant(string name)
    {
        if (Name == name) return this;
        foreach (var child in children)
            if (child.Descendant(name) is { } found) return found;
        return null;
    }

    internal void Enter(Transform? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        Invalidate();
    }

    internal void Leave() => Siblings.Remove(this);

    private static Vector3 ScaleOf(in Matrix4x4 matrix) => new(
        new Vector3(matrix.M11, matrix.M12, matrix.M13).Length(),
        new Vector3(matrix.M21, matrix.M22, matrix.M23).Length(),
        new Vector3(matrix.M31, matrix.M32, matrix.M33).Length());

    /// <summary>Puts the object back where it was in the world before it got another parent.</summary>
    private void KeepWorldPlace(in Matrix4x4 place, Quaternion turn)
    {
        if (Parent is null)
        {
            localPosition = place.Translation;
            localRotation = turn;
            localScale = ScaleOf(place);
            return;
        }
        localPosition = Vector3.Transform(place.Translation, Parent.ToLocal);
        localRotation = Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * turn);
        var (parentScale, worldScale) = (Parent.Scale, ScaleOf(place));
        localScale = new(Share(worldScale.X, parentScale.X), Share(worldScale.Y, parentScale.Y), Share(worldScale.Z, parentScale.Z));

        static float Share(float part, float whole) => whole == 0 ? part : part / whole;
    }

    // All ancestors of an up-to-date transform are up to date, so a stale one and its children needn't be marked again.
    private void Invalidate()
    {
        if (isStale) return;
        isStale = true;
        Moved?.Invoke(this);
        if (children.Count == 0) return;
        foreach (var child in CollectionsMarshal.AsSpan(children)) child.Invalidate();
    }

    private void UpdateWorld()
    {
        var matrix = Matrix4x4.CreateFromQuaternion(localRotation);
        matrix.M11 *= localScale.X;
        matrix.M12 *= localScale.X;
        matrix.M13 *= localScale.X;
        matrix.M21 *= localScale.Y;
        matrix.M22 *= localScale.Y;
        matrix.M23 *= localScale.Y;
        matrix.M31 *= localScale.Z;
        matrix.M32 *= localScale.Z;
        matrix.M33 *= localScale.Z;
        matrix.Translation = localPosition;
        if (Parent is not { } above) (toWorld, rotation) = (matrix, localRotation);
        else
        {
            if (above.isStale) above.UpdateWorld();
            toWorld = matrix * above.toWorld;
            rotation = above.rotation * localRotation;
        }
        isStale = false;
    }
}
