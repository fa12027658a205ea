namespace Roguelike.Feel;

/// <summary>
/// Numbers and short texts that float up from a hit. Hits that follow each other on the same spot share a number. Popups are reused and
/// outlast the scene.
/// </summary>
[Order(9500)]
public sealed partial class DamagePopup : Component
{
    /// <summary>Metres within which damage is added to a number that is already there.</summary>
    private const float MergeRadius = .9f;

    /// <summary>Seconds after its last change within which damage, or that of bleeding, is added to a number.</summary>
    private const float MergeWindow = .45f, BleedMergeWindow = .6f;

    /// <summary>Share of its life after which a popup fades out.</summary>
    private const float FadeStartShare = .6f;

    /// <summary>Seconds for which a new popup is larger, and the share by which it is at first.</summary>
    private const float PopSeconds = .12f, PopScale = .7f;

    /// <summary>Size of a text with up to eleven letters.</summary>
    private const float TextSize = .08f;

    private static readonly Dice Rng = new(6143);
    private static readonly Vector3 ShadowOffset = new(.05f, -.05f, .02f);
    private static readonly Stack<DamagePopup> Pool = new();
    private static readonly List<DamagePopup> Live = [];

    /// <summary>
    /// Number of changes to damage numbers so far. The last one that changed lies in front of the others, but small ones of bleeding lie
    /// behind all blows.
    /// </summary>
    private static int changes;

    private PopupText text = null!, shadow = null!;
    private Colour colour;

    /// <summary>Metres a second at which the popup floats.</summary>
    private Vector3 drift;

    /// <summary>Place near which further damage is added to this number, or the same text isn't shown again.</summary>
    private Vector3 anchor;

    private float age, lifetime, size, amount;
    private bool isNumber, hostile, crit, bleed;

    /// <summary>Shows damage, or adds it to a recent number on the same spot.</summary>
    /// <param name="hostileHit">Whether a foe was hurt.</param>
    public static void Spawn(Vector3 position, float amount, bool crit, bool hostileHit, bool bleed = false)
    {
        if (amount < 1) return;
        hostileHit |= PvpMatch.HurtsRival(position);
        var offset = Rng.InDisc();
        var sway = Rng.Around(.25f);
        foreach (var other in Live)
        {
            if (!other.CanMerge(position, hostileHit, bleed) || other.age >= (bleed ? BleedMergeWindow : MergeWindow)) continue;
            other.crit |= crit;
            other.amount += amount;
            other.age = 0;
            other.Restyle();
            return;
        }
        // An older number on this spot makes room for the new one by fading out soon.
        foreach (var other in Live)
            if (other.CanMerge(position, hostileHit, bleed)) other.age = MathF.Max(other.age, .8f * other.lifetime);
        var popup = TakePopup();
        (popup.crit, popup.hostile, popup.bleed, popup.isNumber) = (crit, hostileHit, bleed, true);
        (popup.amount, popup.anchor) = (amount, position);
        popup.Show(position + new Vector3(.3f * offset.X, .35f + .3f * offset.Y, 0), sway);
        popup.Restyle();
    }

    /// <summary>Shows a short text. If it already stands nearby, it only stays longer; other texts are placed above each other.</summary>
    /// <param name="message">The text in English, which is translated here.</param>
    public static void SpawnText(Vector3 position, string message, Colour colour)
    {
        message = UiLocalization.Text(message);
        var sway = Rng.Around(.25f);
        position.Y += .4f;
        foreach (var other in Live)
        {
            if (other.isNumber || other.text.Text != message || Ground.Distance(other.anchor, position) > 2) continue;
            other.age = 0;
            return;
        }
        // The text moves above others that stand here, up to three times.
        for (var i = 0; i < 3; i++)
        {
            var blocker = FindPopupInTheWay(position);
            if (blocker == null) break;
            position.Y = blocker.Transform.Position.Y + 1;
        }
        var popup = TakePopup();
        popup.text.Text = popup.shadow.Text = message;
        (popup.colour, popup.lifetime, popup.anchor) = (colour, 1, position);
        // Long texts are smaller, from twelve letters on.
        popup.size = TextSize * Math.Clamp(11f / Math.Max(message.Length, 1), .6f, 1);
        popup.Show(position, sway);
    }

    /// <summary>Takes all popups away. They outlast their scene, and would hang in the air of the next one.</summary>
    public static void Clear()
    {
        foreach (var popup in Live) popup.lifetime = 0;
    }

    /// <summary>Makes popups and their letters in advance, before the first blow.</summary>
    public static void Prewarm(int popups)
    {
        while (Pool.Count < popups)
        {
            var popup = MakePopup();
            popup.text.Text = popup.shadow.Text = "0";
            popup.Owner.SetActive(false);
            Pool.Push(popup);
        }
    }

    protected override void OnCreate() => (text, shadow) = (AddLine("Text"), AddLine("Shadow"));

    protected override void OnDestroy() => Live.Remove(this);

    private static DamagePopup? FindPopupInTheWay(Vector3 position)
    {
        foreach (var other in Live)
        {
            var at = other.Transform.Position;
            if (Ground.Distance(at, position) <= 1.5f && MathF.Abs(at.Y - position.Y) <= 1) return other;
        }
        return null;
    }

    private static DamagePopup TakePopup()
    {
        DamagePopup? popup = null;
        while (popup == null && Pool.TryPop(out var idle)) popup = idle;
        if (popup == null) popup = MakePopup();
        popup.isNumber = false;
        popup.Owner.SetActive(true);
        Live.Add(popup);
        return popup;
    }

    private static DamagePopup MakePopup()
    {
        SceneObject made = new("CombatText");
        Game.KeepAcrossScenes(made);
        return made.Add<DamagePopup>();
    }

    /// <summary>Whether damage at that place is added to this number.</summary>
    private bool CanMerge(Vector3 position, bool hostileHit, bool bleeds) =>
        isNumber && hostile == hostileHit && bleed == bleeds && Ground.Distance(anchor, position) <= MergeRadius;

    private PopupText AddLine(string name) => new SceneObject(name, Transform).Add<PopupText>();

    private void Show(Vector3 position, float sway)
    {
        Transform.Position = position;
        // Words lie in front of numbers, since a number across a word would leave neither readable.
        if (!isNumber) (shadow.SortingOrder, text.SortingOrder) = (int.MaxValue - 1, int.MaxValue);
        drift = new(sway, 1.3f, 0);
        age = 0;
        Resize(Camera.Main);
    }

    private void Restyle()
    {
        text.Text = shadow.Text = MathF.Round(amount).ToString("0");
        changes++;
        (shadow.SortingOrder, text.SortingOrder) = bleed ? (0, 1) : (2 * changes, 2 * changes + 1);
        (colour, size) = this switch
        {
            { bleed: true } => (new(.78f, .1f, .08f), .055f),
            { hostile: true, crit: true } => (new(1, .8f, .2f), .1f),
            { hostile: true } => (Colour.White, .068f),
            _ => (new(1, .32f, .26f), crit ? .1f : .068f),
        };
        lifetime = crit ? 1 : .85f;
        // Numbers grow with the damage: from 20 to 120, and again up to 1,000.
        size *= Smooth.Mix(1, 1.25f, (amount - 20) / 100) * Smooth.Mix(1, 1.4f, (amount - 120) / 880);
        Resize(Camera.Main);
    }
}
