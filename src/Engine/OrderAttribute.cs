namespace Engine;

/// <summary>When a component gets its turn: smaller numbers first, in every pass. Without it the order is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
