using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>An ability: its sign, whether it is ready, how long it still takes, and its key.</summary>
public sealed class AbilitySlotView : Component
{
    public const float SocketSize = 104;

    /// <summary>Width of the socket's rim, which the dark disc of an ability that isn't ready leaves free.</summary>
    private const float Rim = 14;

    /// <summary>Size of the badge at the socket's corner, which shows the ability's level.</summary>
    private const float BadgeSize = 50;

    private const float KeyHeight = 36;

    /// <summary>Opacity of the sign while the ability isn't ready.</summary>
    private const float CoolingAlpha = .5f;

    private static readonly Colour CoolingWash = new(.68f, .655f, .59f, .85f);

    private UlmarUiSkin skin = null!;
    private Image socket = null!, sign = null!, sweep = null!, ready = null!, stackBadge = null!, keyCap = null!;
    private Label centre = null!, stacks = null!, abilityName = null!, keyLabel = null!;
    private int shownLevel = -1;

    // What stands in the middle: whole seconds or tenths, or else the first letter of this name, unless there is a sign.
    private (bool Whole, int Number)? shownTime;
    private string? shownInitialOf;

    public bool Filled { get; private set; }

    public static AbilitySlotView Create(UlmarUiSkin skin, Box parent, string key)
    {
        var slot = new SceneObject($"Slot_{key}", parent.Transform).Add<Box>();
        var view = slot.Add<AbilitySlotView>();
        Vector2 middle = new(.5f), low = new(.5f, 0), corner = new(1, 1);
        view.skin = skin;
        view.socket = slot.Sprite("Socket", skin.SlotSocket, middle, default, new(SocketSize));
        view.sign = slot.Sprite("Sign", null, middle, default, new(AbilitySigns.Share * SocketSize));
        view.sweep = slot.Sprite("Sweep", skin.Disc, middle, default, new(SocketSize - 2 * Rim), CoolingWash);
        view.sweep.Fill = ImageFill.AgainstTheClock;
        view.ready = slot.Sprite("Ready", skin.SlotReady, middle, default, new(SocketSize));
        view.ready.Fill = ImageFill.WithTheClock;
        view.centre = slot.Label("Centre", "", TextRole.World, 36, middle, new(0, 2), 70, UiFactory.Chalk);
        view.stackBadge = slot.Sprite("StackBadge", skin.Disc, corner, new(-12), new(BadgeSize), UiFactory.Ink);
        view.stacks = view.stackBadge.Box.Label("Stacks", "", TextRole.Heading, 28, middle, default, BadgeSize, new(1, .82f, .32f));
        (view.keyCap, view.keyLabel) = slot.KeyCap(key, low, -KeyHeight / 2, 0, KeyHeight);
        view.abilityName = slot.Label("Name", "", TextRole.World, 16, UiFactory.Chalk, TextAlignment.Top);
        view.abilityName.Style = view.abilityName.Style with { LineSpacing = -12, Overflow = TextOverflow.Truncate };
        view.abilityName.Box.Place(low, new(.5f, 1), new(0, -26), new(128, 40));
        return view;
    }

    public void Show(ActiveAbility? ability)
    {
        if (ability == null) Show(null, 0, 0, 0);
        else Show(ability.AbilityName, ability.Level, ability.ReadyIn, ability.EffectiveCooldown);
    }

    public void Show(string? name, int level, float readyIn, float cooldown)
    {
        Filled = !string.IsNullOrEmpty(name);
        socket.Colour = keyCap.Colour = Colour.White.Faded(Filled ? 1 : .55f);
        ready.Enabled = sign.Enabled = Filled;
        sweep.Enabled = Filled && readyIn > .01f;
        stackBadge.Owner.SetActive(Filled && level > 1);
        LocalizedText.Set(abilityName, name);
        if (!Filled)
        {
            LocalizedText.SetLiteral(centre, "");
            (shownInitialOf, shownLevel, shownTime) = (null, -1, null);
            return;
        }
        if (level != shownLevel) LocalizedText.SetLiteral(stacks, level > 1 ? $"×{level}" : "");
        shownLevel = level;
        sign.Sprite = skin.AbilitySign(name!);
        sign.Colour = Colour.White.Faded(readyIn > .01f ? CoolingAlpha : 1);
        if (readyIn <= .01f) ShowReady();
        else ShowCooling(readyIn, cooldown);
    }

    /// <summary>Hides the key and the name on a touch screen, which has no keys, and where the thumb would cover the name.</summary>
    public void HideCaptions()
    {
        keyCap.Owner.SetActive(false);
        abilityName.Owner.SetActive(false);
    }

    public void SetKey(string key) => keyLabel.Text = key;

    private void ShowReady()
    {
        if (shownInitialOf != abilityName.Text)
        {
            (shownInitialOf, shownTime) = (abilityName.Text, null);
            // The name's first letter replaces a missing sign. Over a sign it would pass for the key.
            LocalizedText.SetLiteral(centre, sign.Sprite == null && shownInitialOf.Length > 0 ? shownInitialOf[..1] : "");
        }
        (ready.Amount, ready.Colour) = (1, UiFactory.Moss.Faded(.8f + .2f * (float)Math.Sin(3 * Clock.RealNow)));
    }

    private void ShowCooling(float readyIn, float cooldown)
    {
        sweep.Amount = cooldown > 0 ? readyIn / cooldown : 0;
        (ready.Amount, ready.Colour) = (1 - sweep.Amount, UiFactory.Chalk.Faded(.9f));
        var whole = readyIn >= 1;
        var number = (int)MathF.Round(whole ? readyIn : readyIn * 10, MidpointRounding.AwayFromZero);
        if (shownTime == (whole, number)) return;
        (shownTime, shownInitialOf) = ((whole, number), null);
        LocalizedText.SetLiteral(centre, whole ? $"{number}" : string.Create(UiLocalization.Numbers, $"{number / 10f:0.0}"));
    }
}
