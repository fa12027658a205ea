using Engine.Physics;

namespace Engine;

/// <summary>
/// One thing that a scene object does. The engine calls the On… methods; those that a class doesn't override cost nothing. An exception
/// that leaves one of them is logged and ends only that call.
/// </summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;

    public string Name => Owner.Name;

    /// <summary>The component's own switch. While it is off, the fixed, update and late calls stop; routines go on.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            Refresh();
        }
    }

    public bool IsActiveAndEnabled => IsRunning;

    internal ComponentKind Kind { get; }

    internal bool WasCreated { get; private set; }

    internal bool HasStarted { get; set; }

    /// <summary>Whether OnStart is still to come, which must precede all fixed, update and late calls.</summary>
    internal bool AwaitsStart => Kind.Starts && !HasStarted;

    /// <summary>Whether OnEnable has been called, and OnDisable not since.</summary>
    internal bool IsRunning { get; private set; }

    internal List<Routine>? Routines { get; set; }

    public T? Get<T>()
        where T : class => Owner.Get<T>();

    public T Add<T>()
        where T : Component, new() => Owner.Add<T>();

    /// <summary>Starts a routine and runs it at once up to its first wait.</summary>
    public Routine Run(IEnumerator<Wait> steps) => Routine.Start(this, steps);

    public void StopRoutines()
    {
        if (Routines is null) return;
        for (var i = Routines.Count - 1; i >= 0; i--)
            if (i < Routines.Count) Routines[i].Stop();
    }

    /// <summary>Removes this component from its object at the end of the frame, or <paramref name="after"/> game seconds later.</summary>
    public void Destroy(float after = 0) => Game.DestroyLater(this, after);

    public void DestroyNow()
    {
        if (IsDestroyed) return;
        Owner.Drop(this);
        TearDown();
    }

    /// <summary>Returns the component's kind and its object's name, for debuggers and failed tests.</summary>
    public override string ToString() => $"{GetType().Name} of {Name}";

    internal void Create()
    {
        Stages.Answer?.Invoke();
        if (WasCreated || IsDestroyed || Owner.Scene.Building) return;
        WasCreated = true;
        Guard.Call(this, static component => component.CallCreate());
    }

    /// <summary>Calls OnEnable or OnDisable if the switches have changed.</summary>
    internal void Refresh()
    {
        var shouldRun = enabled && WasCreated && !IsDestroyed && Owner.Active;
        if (shouldRun == IsRunning) return;
        IsRunning = shouldRun;
        if (shouldRun)
        {
            Owner.Scene.Calls.Add(this);
            Guard.Call(this, static component => component.CallEnable());
        }
        else
        {
            Owner.Scene.Calls.Remove(this);
            Guard.Call(this, static component => component.CallDisable());
        }
    }

    internal void TearDown()
    {
        if (IsDestroyed) return;
        enabled = false;
        Refresh();
        StopRoutines();
        if (WasCreated) Guard.Call(this, static component => component.CallDestroy());
        IsDestroyed = true;
        Game.Census.Remove(this);
    }

    internal void CallCreate() => OnCreate();

    internal void CallEnable() => OnEnable();

    internal void CallStart() => OnStart();

    internal void CallFixedUpdate() => OnFixedUpdate();

    internal void CallUpdate() => OnUpdate();

    internal void CallLateUpdate() => OnLateUpdate();

    internal void CallDisable() => OnDisable();

    internal void CallDestroy() => OnDestroy();

    internal void CallTriggerEnter(Collider other) => OnTriggerEnter(other);

    internal void CallTriggerStay(Collider other) => OnTriggerStay(other);

    internal void CallTriggerExit(Collider other) => OnTriggerExit(other);

    internal void CallContact(Collider other) => OnContact(other);

    /// <summary>Called once, when the component's object first becomes active.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Called once, before the first fixed, update or late call and never inside the call that added the component.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnFixedUpdate() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>Called when a body enters a trigger, on the components of both objects.</summary>
    protected virtual void OnTriggerEnter(Collider other) { }

    /// <summary>Called in every fixed step while the body stays in the trigger.</summary>
    protected virtual void OnTriggerStay(Collider other) { }

    protected virtual void OnTriggerExit(Collider other) { }

    /// <summary>Called when a thrown body strikes something solid, on the components of both objects.</summary>
    protected virtual void OnContact(Collider other) { }
}
