namespace Roguelike.Run;

/// <summary>The home village as seen from the title: a tower that grows with its upgrades, the smithy and the hearth.</summary>
public sealed class AulDiorama : Component
{
    /// <summary>Degrees of the field of view on an upright screen.</summary>
    private const float UprightFieldOfView = 85;

    /// <summary>
    /// Degrees by which the camera turns to the left and down on an upright screen, so that the village lies further to the right and above
    /// the panels.
    /// </summary>
    private const float UprightYaw = 18, UprightPitch = 24;

    /// <summary>
    /// Metres from the camera up to which there are shadows. With more, a young tower would stand all in the shadow of the houses
    /// below.
    /// </summary>
    private const float ShadowReach = 40;

    private Camera? viewCamera;
    private ThirdPersonCamera? follow;
    private Transform? target;
    private int tier, focused = -1;
    private Place saved;
    private float usualField, usualShadows;

    public SceneObject? Content { get; set; }

    /// <summary>The tower as it looks at each of its tiers.</summary>
    public SceneObject[] TowerTiers { get; set; } = [];

    /// <summary>Places of the camera: over the whole village, then for each building.</summary>
    public Transform[] Views { get; set; } = [];

    public Transform[] TowerViews { get; set; } = [];

    /// <summary>Where each building glows when something has been bought for it.</summary>
    public Transform[] Sites { get; set; } = [];

    public bool Showing { get; private set; }

    public static AulDiorama? Find() => Engine.Find.First<AulDiorama>(includeInactive: true);

    public void Show(MetaSave save)
    {
        viewCamera = Camera.Main;
        if (viewCamera == null) return;
        if (!Showing)
        {
            follow = viewCamera.Get<ThirdPersonCamera>();
            if (follow != null) follow.Enabled = false;
            saved = new(viewCamera.Transform.Position, viewCamera.Transform.Rotation);
            usualField = viewCamera.FieldOfView;
            usualShadows = RenderSettings.Quality.ShadowDistance;
            SetShadowDistance(MathF.Min(usualShadows, ShadowReach));
            Showing = true;
        }
        if (Content != null) Content.SetActive(true);
        Refresh(save);
        Focus(-1, snap: true);
    }

    public void Hide()
    {
        if (!Showing) return;
        Showing = false;
        SetShadowDistance(usualShadows);
        if (Content != null) Content.SetActive(false);
        if (viewCamera != null)
        {
            viewCamera.Transform.Place(saved.Position, saved.Rotation);
            viewCamera.FieldOfView = usualField;
        }
        if (follow != null) follow.Enabled = true;
    }

    public void Refresh(MetaSave save)
    {
        tier = MetaCatalog.TowerTier(save);
        if (focused == 0) Focus(0, snap: false);
        for (var i = 0; i < TowerTiers.Length; i++) TowerTiers[i].SetActive(i == Math.Min(tier, TowerTiers.Length - 1));
    }

    /// <summary>Aims the view at a building, or with -1 at all of them.</summary>
    public void Focus(int building, bool snap)
    {
        Transform? view = null;
        // The tower has a view of its own for each height.
        if (building == 0 && tier < TowerViews.Length) view = TowerViews[tier];
        else if (building + 1 < Views.Length) view = Views[building + 1];
        if (view == null) return;
        (focused, target) = (building, view);
        if (snap && viewCamera != null) viewCamera.Transform.Place(view.Position, Aim(view));
    }

    public void Celebrate(int building)
    {
        if (building >= 0 && building < Sites.Length) JuiceKit.RewardGlow(Sites[building].Position);
    }

    protected override void OnCreate()
    {
        if (Content != null) Content.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        if (!Showing || target == null || viewCamera == null) return;
        var share = 1 - MathF.Exp(-4 * Clock.RealDelta);
        var view = viewCamera.Transform;
        view.Place(Vector3.Lerp(view.Position, target.Position, share), Quaternion.Slerp(view.Rotation, Aim(target), share));
        viewCamera.FieldOfView = Screen.IsPortrait ? UprightFieldOfView : usualField;
    }

    private static void SetShadowDistance(float metres) => RenderSettings.Quality = RenderSettings.Quality with { ShadowDistance = metres };

    private static Quaternion Aim(Transform view) => !Screen.IsPortrait ? view.Rotation
        : Rotations.About(Vector3.UnitY, -UprightYaw) * view.Rotation * Rotations.About(Vector3.UnitX, UprightPitch);
}
