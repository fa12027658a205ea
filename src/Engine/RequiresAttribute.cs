namespace Engine;

/// <summary>Names components that are added before this one if the object lacks them.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(params Type[] companions) : Attribute
{
    public IReadOnlyList<Type> RequiredTypes { get; } = companions;
}
