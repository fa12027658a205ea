namespace Engine;

/// <summary>Components that are added before this one where they are missing.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(params Type[] companions) : Attribute
{
    public IReadOnlyList<Type> Companions { get; } = companions;
}
