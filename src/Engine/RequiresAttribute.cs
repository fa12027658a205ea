namespace Engine;

/// <summary>
/// Names components that the marked one needs. Those that the object lacks are added before it, but nothing that these need in turn: name
/// that as well.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(params Type[] companions) : Attribute
{
    public IReadOnlyList<Type> RequiredTypes { get; } = companions;
}
