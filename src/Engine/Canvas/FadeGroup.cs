namespace Engine.Canvas;

/// <summary>Fades everything below it, and can hide it from pointers.</summary>
[Requires(typeof(Box))]
public sealed class FadeGroup : Component
{
    private float alpha = 1;

    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value) return;
            alpha = value;
            Get<Box>()!.MarkChanged();
        }
    }

    /// <summary>Whether buttons and fields below it can be used.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether pointers can hit anything below it.</summary>
    public bool BlocksPointers { get; set; } = true;

    /// <summary>Whether no group above a control forbids its use.</summary>
    internal static bool Allows(Component control)
    {
        for (var at = control.Transform; at is not null; at = at.Parent)
            if (at.Owner.Get<FadeGroup>() is { Interactable: false }) return false;
        return true;
    }

    protected override void OnCreate() => Get<Box>()!.Fade = this;
}
