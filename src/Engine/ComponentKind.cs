using System.Reflection;

namespace Engine;

/// <summary>Facts that the engine reads once from a component class: its attributes and the callbacks it overrides.</summary>
internal sealed class ComponentKind
{
    private static readonly Dictionary<Type, ComponentKind> Known = [];

    private ComponentKind(Type type)
    {
        Type = type;
        Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
        OnlyOne = type.GetCustomAttribute<OnlyOneAttribute>() is not null;
        RequiredTypes = [.. type.GetCustomAttributes<RequiresAttribute>().SelectMany(required => required.RequiredTypes)];
        Updates = Overrides("OnUpdate");
        LateUpdates = Overrides("OnLateUpdate");
        FixedUpdates = Overrides("OnFixedUpdate");
        Starts = Overrides("OnStart");
    }

    public Type Type { get; }

    public int Order { get; }

    public bool OnlyOne { get; }

    public Type[] RequiredTypes { get; }

    public bool Updates { get; }

    public bool LateUpdates { get; }

    public bool FixedUpdates { get; }

    public bool Starts { get; }

    public static ComponentKind Of(Type type)
    {
        if (!Known.TryGetValue(type, out var kind)) Known[type] = kind = new(type);
        return kind;
    }

    private bool Overrides(string callback) =>
        Type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
