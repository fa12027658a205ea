namespace Engine.Canvas;

/// <summary>Shows what lies below it only inside its rectangle.</summary>
[Requires(typeof(Box))]
public sealed class ClipBox : Component
{
    protected override void OnCreate() => Get<Box>()!.Clip = this;
}
