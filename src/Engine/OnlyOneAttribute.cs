namespace Engine;

/// <summary>Marks a component that an object holds at most once: adding a second one returns the first.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnlyOneAttribute : Attribute;
