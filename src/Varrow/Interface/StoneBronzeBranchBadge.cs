using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Stays above a point of a view that scrolls.</summary>
[OnlyOne]
[Requires(typeof(Box))]
public sealed class StoneBronzeBranchBadge : Component
{
    private Box? scrollAnchor;
    private float verticalOffset = 40;

    public void Configure(Box? anchor, float offset)
    {
        (scrollAnchor, verticalOffset) = (anchor, offset);
        Synchronize();
    }

    public void Synchronize()
    {
        if (scrollAnchor != null) Get<Box>()!.MoveTo(Vector2.Transform(new(0, verticalOffset), scrollAnchor.ToScreen));
    }

    protected override void OnEnable() => CanvasRoot.BeforeDraw += Synchronize;

    protected override void OnDisable() => CanvasRoot.BeforeDraw -= Synchronize;
}
