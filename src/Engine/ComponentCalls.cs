namespace Engine;

/// <summary>The components of a scene that get each call, in order of execution and then of creation.</summary>
internal sealed class ComponentCalls
{
    private readonly List<Component> starting = [];

    public ComponentCall Fixed { get; } = new("OnFixedUpdate", static component => component.CallFixedUpdate());

    public ComponentCall Update { get; } = new("OnUpdate", static component => component.CallUpdate());

    public ComponentCall Late { get; } = new("OnLateUpdate", static component => component.CallLateUpdate());

    public void Add(Component component)
    {
        var kind = component.Kind;
        if (component.AwaitsStart) starting.Add(component);
        if (kind.FixedUpdates) Fixed.Add(component);
        if (kind.Updates) Update.Add(component);
        if (kind.LateUpdates) Late.Add(component);
    }

    public void Remove(Component component)
    {
        var kind = component.Kind;
        if (component.AwaitsStart) starting.Remove(component);
        if (kind.FixedUpdates) Fixed.Remove(component);
        if (kind.Updates) Update.Remove(component);
        if (kind.LateUpdates) Late.Remove(component);
    }

    /// <summary>Calls OnStart on all components that were added since the last time or are added meanwhile.</summary>
    public void Start()
    {
        if (starting.Count == 0) return;
        starting.Sort(static (a, b) =>
            a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Id.CompareTo(b.Id));
        while (starting.Count > 0)
        {
            var component = starting[0];
            starting.RemoveAt(0);
            component.HasStarted = true;
            Guard.Call(component, static component => component.CallStart());
            Stages.Answer?.Invoke();
        }
    }
}
