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

    /// <summary>Share of the picture's upper half that the head-up display leaves to names and bars.</summary>
    private const float FreeShare = .7f;

    /// <summary>Share of the way from the camera to the body at which a lowered bar hangs.</summary>
    private const float LoweredShare = .6f;

    /// <summary>Metres around a great boss's head that his name and his bar leave free.</summary>
    private const float FaceRadius = 1.5f;

    /// <summary>Seconds that the bar stays behind a head from which it moves away.</summary>
    private const float AsideSeconds = .15f;

    /// <summary>Seconds after the end of a run for which bars stay. The results then cover all but their edges.</summary>
    private const float EndSeconds = 1;

    private static readonly Colour Frame = new(.07f, .06f, .05f, .8f), Blood = new(.72f, .13f, .1f);

    private static Material? back, front;

    private RoguelikeGameController? game;
    private HealthComponent? health;
    private Transform bar = null!, fill = null!;
    private Transform? face;
    private PopupText? name, nameShade;
    private string bossName = "";
    private float aside, asideSpeed, side = -1;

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
    /// <param name="face">Head of a boss who raises it as high as his bar, which then stays beside it.</param>
    public static void MakeBossBar(SceneObject body, UltimateBoss boss, float above = Above, Transform? face = null)
    {
        var wounds = body.GetInChildren<WoundBar>(includeInactive: true);
        if (wounds == null) return;
        (wounds.BossName, wounds.face) = (boss.Name, face);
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
        bar.LocalPosition = default;
        if (name != null) ShowName(view, name);
        else bar.LocalScale = new(1);
        KeepBelowHud(view);
        if (face != null) KeepOffFace(view, face.Position);
        var filled = MathF.Max(healthLeft, MinFill);
        fill.LocalScale = new(Width * filled, Height, 1);
        fill.LocalPosition = fill.LocalPosition with { X = -Width / 2 * (1 - filled) };
    }

    /// <summary>Keeps the name readable: up close it is no larger than from afar, and it moves sideways to be seen whole.</summary>
    private void ShowName(Camera view, PopupText nameText)
    {
        var cameraTransform = view.Transform;
        var offset = Transform.Position - cameraTransform.Position;
        var depth = MathF.Max(Vector3.Dot(offset, cameraTransform.Forward), view.Near);
        bar.LocalScale = new(BossScale * depth / FullSizeFrom);
        var halfName = nameText.Size.X * bar.Scale.X / 2;
        var halfView = depth * MathF.Tan(view.FieldOfView * Angles.ToRadians / 2);
        var (sideways, maxSideways) = (Vector3.Dot(offset, cameraTransform.Right), MathF.Max(0, halfView * view.Aspect - halfName));
        var shift = Math.Clamp(sideways, -maxSideways, maxSideways) - sideways;
        bar.Position += Math.Clamp(shift, -halfName, halfName) * cameraTransform.Right;
    }

    /// <summary>
    /// Moves the bar down where the head-up display covers the sky, as with a giant who stands near. There it hangs in front of him, not
    /// inside him.
    /// </summary>
    private void KeepBelowHud(Camera view)
    {
        var cameraTransform = view.Transform;
        var offset = bar.Position - cameraTransform.Position;
        var depth = MathF.Max(Vector3.Dot(offset, cameraTransform.Forward), view.Near);
        var top = Vector3.Dot(offset, cameraTransform.Up) + (name != null ? 2 * NameAbove : Height) * bar.Scale.Y;
        var excess = top - FreeShare * depth * MathF.Tan(view.FieldOfView * Angles.ToRadians / 2);
        if (excess <= 0) return;
        bar.Position = Vector3.Lerp(cameraTransform.Position, bar.Position - excess * cameraTransform.Up, LoweredShare);
        bar.LocalScale *= LoweredShare;
    }

    /// <summary>
    /// Moves the bar sideways while it would cover the head, whose eyes and throat tell the player what comes next. If the view has no room
    /// beside the head, the bar stays.
    /// </summary>
    private void KeepOffFace(Camera view, Vector3 head)
    {
        var cameraTransform = view.Transform;
        var (offset, headOffset) = (bar.Position - cameraTransform.Position, head - cameraTransform.Position);
        var (depth, headDepth) = (Vector3.Dot(offset, cameraTransform.Forward), Vector3.Dot(headOffset, cameraTransform.Forward));
        if (MathF.Min(depth, headDepth) <= view.Near) return;
        // Everything is measured at the bar's distance, where the head would look larger or smaller.
        headOffset *= depth / headDepth;
        var (room, scale) = (FaceRadius * depth / headDepth, bar.Scale.X);
        var halfWidth = MathF.Max(name!.Size.X, Width) / 2 * scale;
        var halfView = depth * MathF.Tan(view.FieldOfView * Angles.ToRadians / 2) * view.Aspect;
        var headPlace = Vector3.Dot(headOffset, cameraTransform.Right);
        var fromHead = Vector3.Dot(offset, cameraTransform.Right) - headPlace;
        var above = Vector3.Dot(offset - headOffset, cameraTransform.Up);
        var goal = 0f;
        if (above - (Height / 2 + Rim) * scale < room && above + 2 * NameAbove * scale > -room)
        {
            // A head that sways before the bar's middle doesn't send it to and fro.
            if (MathF.Abs(fromHead) > room / 2) side = MathF.Sign(fromHead);
            if (!HasRoom()) side = -side;
            if (HasRoom()) goal = side * MathF.Max(0, halfWidth + room - side * fromHead) / scale;
        }
        aside = Smooth.Follow(aside, goal, ref asideSpeed, AsideSeconds, Clock.Delta);
        bar.Position += aside * scale * cameraTransform.Right;

        bool HasRoom() => MathF.Abs(headPlace + side * (halfWidth + room)) + halfWidth <= halfView;
    }

    private void WriteName()
    {
        if (name == null)
        {
            Get<HealthBarFader>()!.HideDistance = 0;
            nameShade = Line(NameShade, Colour.Black.Faded(.7f), 0);
            name = Line(0, new(.98f, .93f, .82f), 1);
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
