namespace Engine;

/// <summary>An object holds at most one such component: adding a second one returns the first.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnlyOneAttribute : Attribute;
