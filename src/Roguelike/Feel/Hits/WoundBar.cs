namespace Roguelike.Feel;

/// <summary>
/// The bar over a wounded foe that shows how much health he has left. It is hidden while he is unhurt or dead. A great boss's bar is
/// larger, bears his name, and is shown from the start and at any distance.
/// </summary>
public sealed class WoundBar : Component
{
    /// <summary>Metres of the bar's width and height, without its frame.</summary>
    private const float Width = .9f, Height = .1f;

    /// <summary>Metres by which the frame is larger on every side.</summary>
    private const float Rim = .025f;

    /// <summary>Share of the bar that stays filled as long as the foe lives.</summary>
    private const float MinFill = .03f;

    /// <summary>Metres from the feet to the bar, on a body of a man's size.</summary>
    private const float Above = 2.25f;

    /// <summary>
    /// Scale of a great boss's bar, and metres from the camera at which it has that scale. It looks as large at any other distance.
    /// </summary>
    private const float BossScale = 2.3f, FullSizeFrom = 17;

    /// <summary>Character size of a great boss's name.</summary>
    private const float NameSize = .024f;

    /// <summary>Metres from the bar's middle up to the name, and from the name to its shadow, before the bar is scaled.</summary>
    private const float NameAbove = .17f, NameShade = .012f;

    /// <summary>Share of the picture's height up to which the head-up display leaves room for names and bars.</summary>
    private const float FreeTop = .85f;

    /// <summary>Share of the way from the camera to the body at which a lowered bar hangs.</summary>
    private const float LoweredShare = .6f;

    /// <summary>Metres from the middle of a great boss to his bar, if it hangs beside his head.</summary>
    private const float FaceRadius = 1.5f;

    /// <summary>Seconds after the end of a run for which bars stay. The results then cover all but their edges.</summary>
    private const float EndSeconds = 1;

    private static readonly Colour Frame = new(.07f, .06f, .05f, .8f), Blood = new(.72f, .13f, .1f);

    private static Material? back, front;

    private RoguelikeGameController? game;
    private HealthComponent? health;
    private Transform bar = null!, fill = null!;
    private PopupText? name, nameShade;
    private string bossName = "";
    private bool besideHead;

    /// <summary>Name of a great boss, or an empty text for other foes.</summary>
    public string BossName
    {
        get => bossName;
        set
        {
            bossName = value;
            if (bar != null) WriteName();
        }
    }

    /// <summary>Adds a bar over a body of any size.</summary>
    public static SceneObject AddTo(SceneObject body)
    {
        SceneObject hook = new("HealthBar", body.Transform);
        hook.Transform.LocalPosition = new(0, Above, 0);
        // A giant's bar is broader than a man's, but by less than the giant himself.
        hook.Transform.LocalScale = new(1 / MathF.Sqrt(body.Transform.LocalScale.X));
        hook.Add<WoundBar>();
        hook.Add<HealthBarFader>();
        return hook;
    }

    /// <summary>Makes a body's bar that of a great boss.</summary>
    /// <param name="besideHead">Whether the bar hangs to the left of his head, since he raises it as high.</param>
    public static void MakeBossBar(SceneObject body, UltimateBoss boss, float above = Above, bool besideHead = false)
    {
        var wounds = body.GetInChildren<WoundBar>(includeInactive: true);
        if (wounds == null) return;
        (wounds.BossName, wounds.besideHead) = (boss.Name, besideHead);
        wounds.Transform.LocalPosition = new(0, above, 0);
    }

    protected override void OnCreate()
    {
        game = Find.First<RoguelikeGameController>();
        health = Owner.GetInParents<HealthComponent>();
        bar = new SceneObject("Bar", Transform).Transform;
        // The bar is drawn after its frame, so that it covers the frame from every side.
        back ??= new(Shader.Find("Sprites/Default"));
        front ??= new(back) { Queue = back.Queue + 1 };
        Strip("Frame", back, Frame).LocalScale = new(Width + 2 * Rim, Height + 2 * Rim, 1);
        fill = Strip("Fill", front, Blood);
        bar.Owner.SetActive(false);
        if (bossName.Length > 0) WriteName();

        Transform Strip(string name, Material material, Colour colour)
        {
            var strip = new SceneObject(name, bar).Add<SpriteRenderer>();
            strip.Material = material;
            strip.Sprite = new(Texture.White, new(0, 0, Texture.White.Width, Texture.White.Height), new(.5f), Texture.White.Width);
            strip.Colour = colour;
            return strip.Transform;
        }
    }

    protected override void OnDestroy() => UiLocalization.Changed -= WriteName;

    protected override void OnLateUpdate()
    {
        if (health == null) return;
        var healthLeft = health.NormalizedHealth;
        var isOver = game != null && game.IsGameOver && !game.IsNewerThan(EndSeconds);
        var shows = !isOver && healthLeft > 0 && (healthLeft < 1 || bossName.Length > 0);
        if (bar.Owner.ActiveSelf != shows) bar.Owner.SetActive(shows);
        var view = Camera.Main;
        if (!shows || view == null) return;
        bar.Rotation = view.Transform.Rotation;
        Place(view);
        var filled = MathF.Max(healthLeft, MinFill);
        fill.LocalScale = new(Width * filled, Height, 1);
        fill.LocalPosition = fill.LocalPosition with { X = -Width / 2 * (1 - filled) };
    }

    /// <summary>
    /// Hangs the bar over the body, but below the head-up display. A name is as large up close as from afar, and moves sideways to be seen
    /// whole.
    /// </summary>
    private void Place(Camera view)
    {
        var (eye, over) = (view.Transform, view.WorldToViewport(Transform.Position));
        bar.LocalPosition = default;
        if (over.Z < view.Near) return;
        var viewSize = view.SizeAt(over.Z);
        bar.LocalScale = new(name != null ? BossScale * over.Z / FullSizeFrom : 1);
        var height = (name != null ? 2 * NameAbove : Height) * bar.Scale.Y / viewSize.Y;
        var spot = new Vector2(over.X, MathF.Min(over.Y, FreeTop - height));
        if (name != null)
        {
            var half = name.Size.X * bar.Scale.X / 2 / viewSize.X;
            var aside = besideHead ? half + FaceRadius / viewSize.X : 0;
            var whole = Math.Clamp(over.X - aside, MathF.Min(half, .5f), MathF.Max(1 - half, .5f));
            spot.X = Math.Clamp(whole, over.X - aside - half, over.X + half);
        }
        var shift = (spot - new Vector2(over.X, over.Y)) * viewSize;
        bar.Position = Transform.Position + shift.X * eye.Right + shift.Y * eye.Up;
        if (spot.Y == over.Y) return;
        // Lower down it hangs in front of the body, not inside it.
        bar.Position = Vector3.Lerp(eye.Position, bar.Position, LoweredShare);
        bar.LocalScale *= LoweredShare;
    }

    private void WriteName()
    {
        if (name == null)
        {
            Get<HealthBarFader>()!.HideDistance = 0;
            nameShade = Line(NameShade, Colour.Black.Faded(.7f), 0);
            name = Line(0, new(.98f, .93f, .82f), 1);
            UiLocalization.Changed += WriteName;
        }
        nameShade!.Text = name.Text = UiLocalization.Text(bossName);

        PopupText Line(float shadowOffset, Colour colour, int order)
        {
            var line = new SceneObject("Name", bar).Add<PopupText>();
            line.Transform.LocalPosition = new(shadowOffset, NameAbove - shadowOffset, shadowOffset);
            (line.CharacterSize, line.Colour, line.SortingOrder) = (NameSize, colour, order);
            return line;
        }
    }
}
