using System.Runtime.InteropServices;

namespace Engine;

/// <summary>An object in a scene. Its components say what it does, its <see cref="Transform"/> where it is.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private bool switchedOn;

    /// <summary>Creates an object at the root of the scene that is being built, else of the active one.</summary>
    public SceneObject(string name)
        : this(name, Game.Home, null, active: true)
    {
    }

    public SceneObject(string name, Transform? parent)
        : this(name, parent?.Owner.Scene ?? Game.Home, parent, active: true)
    {
    }

    internal SceneObject(string name, Scene scene, Transform? parent, bool active)
    {
        (Name, Scene, switchedOn) = (name, scene, active);
        Active = active && (parent?.Owner.Active ?? true);
        Transform = new Transform { Owner = this };
        components.Add(Transform);
        Game.Census.Add(Transform);
        Transform.Enter(parent);
        Transform.Create();
        Transform.Refresh();
    }

    public string Name { get; set; }

    public Scene Scene { get; private set; }

    public Transform Transform { get; }

    /// <summary>A number from 0 to 31 by which cameras, rays and lights select objects.</summary>
    public int Layer { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>Whether the object and all its parents are switched on.</summary>
    public bool Active { get; private set; }

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf => switchedOn;

    public ReadOnlySpan<Component> Components => CollectionsMarshal.AsSpan(components);

    /// <summary>Creates an object that is switched off, so that its components can be set up before they are created.</summary>
    public static SceneObject CreateInactive(string name, Transform? parent = null) =>
        new(name, parent?.Owner.Scene ?? Game.Home, parent, active: false);

    public void SetActive(bool active)
    {
        if (switchedOn == active || IsDestroyed) return;
        switchedOn = active;
        RefreshActive();
    }

    /// <summary>
    /// Adds a component and those it requires. On an active object they are created and enabled inside this call, else once the object
    /// is switched on.
    /// </summary>
    public T Add<T>()
        where T : Component, new()
    {
        if (IsDestroyed) throw new InvalidOperationException($"\"{Name}\" was destroyed and takes no {typeof(T).Name}.");
        var kind = ComponentKind.Of(typeof(T));
        if (kind.OnlyOne && Get<T>() is { } first) return first;
        foreach (var companion in kind.RequiredTypes)
            if (Get(companion) is null) Attach((Component)Activator.CreateInstance(companion)!);
        return Attach(new T());
    }

    /// <summary>Returns the first component of a class or interface on this object.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    public void GetAll<T>(List<T> into)
        where T : class
    {
        foreach (var component in components)
            if (component is T found) into.Add(found);
    }

    /// <summary>Returns the first component of a type on this object or on its nearest ancestor that has one.</summary>
    public T? GetInParents<T>(bool includeInactive = false)
        where T : class
    {
        for (var here = Transform; here is not null; here = here.Parent)
            if ((includeInactive || here.Owner.Active) && here.Owner.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Returns the first component of a type on this object or below it: parents before their children, siblings in order.</summary>
    public T? GetInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !Active) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.Children)
            if (child.Owner.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public void GetAllInChildren<T>(List<T> into, bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !Active) return;
        GetAll(into);
        foreach (var child in Transform.Children) child.Owner.GetAllInChildren(into, includeInactive);
    }

    /// <summary>Returns all components of a type on this object and below it in a new array; for set-up, not for every frame.</summary>
    public T[] GetAllInChildren<T>(bool includeInactive = false)
        where T : class
    {
        List<T> found = [];
        GetAllInChildren(found, includeInactive);
        return [.. found];
    }

    /// <summary>Destroys the object at the end of the frame, or <paramref name="after"/> game seconds later.</summary>
    public void Destroy(float after = 0) => Game.DestroyLater(this, after);

    /// <summary>
    /// Switches the object off at once and destroys it at the end of the frame, in whose picture it would otherwise be seen beside what
    /// replaces it.
    /// </summary>
    public void HideAndDestroy()
    {
        SetActive(false);
        Destroy();
    }

    public void DestroyNow()
    {
        if (IsDestroyed) return;
        Transform.Leave();
        TearDown();
    }

    public override string ToString() => Name;

    internal void Drop(Component component) => components.Remove(component);

    internal void MoveTo(Scene scene)
    {
        foreach (var component in components)
            if (component.IsRunning) Scene.Calls.Remove(component);
        Scene = scene;
        foreach (var component in components)
            if (component.IsRunning) Scene.Calls.Add(component);
        foreach (var child in Transform.Children) child.Owner.MoveTo(scene);
    }

    /// <summary>Applies a changed switch to this object and all below it: first creates all components, then enables them.</summary>
    internal void RefreshActive()
    {
        var shouldBe = switchedOn && !IsDestroyed && (Transform.Parent?.Owner.Active ?? true);
        if (shouldBe == Active) return;
        Mark(shouldBe);
        if (shouldBe) Create();
        Refresh();
    }

    internal void Create()
    {
        if (!Active) return;
        for (var i = 0; i < components.Count; i++) components[i].Create();
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Children[i].Owner.Create();
    }

    internal void Refresh()
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (!Active) components[i].StopRoutines();
            components[i].Refresh();
        }
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Children[i].Owner.Refresh();
    }

    private void Mark(bool active)
    {
        Active = active;
        foreach (var component in components) Game.Census.UpdateActive(component);
        foreach (var child in Transform.Children)
            if (child.Owner.switchedOn) child.Owner.Mark(active);
    }

    private void TearDown()
    {
        // Children are destroyed first, so that a parent's OnDestroy still finds its own components but no half-destroyed children.
        while (Transform.ChildCount > 0)
        {
            var child = Transform.Children[^1];
            child.Leave();
            child.Owner.TearDown();
        }
        for (var i = components.Count - 1; i >= 0; i--)
            if (i < components.Count && !ReferenceEquals(components[i], Transform)) components[i].TearDown();
        Transform.TearDown();
        IsDestroyed = true;
        Active = false;
    }

    private T Attach<T>(T component)
        where T : Component
    {
        component.Owner = this;
        components.Add(component);
        Game.Census.Add(component);
        if (!Active) return component;
        component.Create();
        component.Refresh();
        return component;
    }
}
