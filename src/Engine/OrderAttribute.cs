namespace Engine;

/// <summary>Sets a component's turn in every pass: smaller numbers first, 0 without this attribute.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
