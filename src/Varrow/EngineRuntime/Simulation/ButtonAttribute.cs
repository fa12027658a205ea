namespace Varrow.EngineRuntime;

/// <summary>A method that a developer can run by its label.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ButtonAttribute(string label) : Attribute
{
    public string Label { get; } = label;
}
