using System.Numerics;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Roguelike.Boons;
using Roguelike.Casting;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Run;
using Varrow.Presentation;

namespace Roguelike.Tests.Hud;

/// <summary>A run's interface over an empty place, and an eye that sees what a player would complain about.</summary>
internal sealed class Page : IDisposable
{
    public Page(int width = 1920, int height = 1080, UiLanguage language = UiLanguage.English)
    {
        Clock.FixedFrame = 1 / 60f;
        GameTime.Reset();
        (Screen.Width, Screen.Height, Screen.SafeArea) = (width, height, new(0, 0, width, height));
        UiLocalization.Select(language);
        MetaSave.Borrow(new());
        Game.Register("Page", static _ => { });
        Game.Load("Page");
        Game.Step();
        Hero = Troupe.Hero.Spawn(default, Quaternion.Identity).Get<PlayerController>()!;
        Run = SceneObject.Asleep("Run").Add<RoguelikeGameController>();
        (Run.Hero, Run.UiSkin) = (Hero, new(StoneBronzeUiTheme.Skin));
        Run.Owner.SetActive(true);
        Pass(2);
        Hud = Find.First<RoguelikeHUD>()!;
    }

    public PlayerController Hero { get; }

    public RoguelikeGameController Run { get; }

    public RoguelikeHUD Hud { get; }

    public void Dispose()
    {
        Game.Load("Page");
        Game.Step();
        UiLocalization.Select(UiLanguage.English);
        MetaSave.Restore();
        Clock.FixedFrame = 0;
        GameTime.Reset();
    }

    public void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }

    public void Tap(Key key)
    {
        Input.Press(key, true);
        Pass(1);
        Input.Press(key, false);
        Pass(1);
    }

    /// <summary>Clicks the first button of that name that can be seen.</summary>
    public void Press(string name)
    {
        Hud.Owner.GetAllInChildren<Button>().First(button => button.Name == name).Click();
        Pass(1);
    }

    public void Grant(IEnumerable<BoonDefinition> boons)
    {
        foreach (var boon in boons) RewardChoice.From(boon).Grant(Hero);
    }

    public string Text(string name) => Hud.Owner.GetAllInChildren<Label>().First(label => label.Name == name).Text;

    public bool Shows(string name) => Hud.CanvasRect.Transform.Descendant(name) is var found && found != null && found.Owner.Active;

    /// <summary>Everything that is cut off, sticks out of its plate or the screen, or is written over something else.</summary>
    public List<string> Flaws()
    {
        List<string> flaws = [];
        List<(Label Label, Vector2 Low, Vector2 High)> texts = [];
        foreach (var label in Hud.Owner.GetAllInChildren<Label>())
        {
            // What can be scrolled may be longer than its window.
            if (label.Text.Length == 0 || Faded(label) || label.Owner.GetInParents<ClipBox>() != null) continue;
            var (low, high) = label.LettersOnScreen();
            var what = $"{Path(label)} \"{label.Text}\"";
            if (label.Laid.Overflows && label.Style.Overflow == Engine.Text.TextOverflow.Truncate) flaws.Add($"cut off: {what}");
            if (low.X < 0 || low.Y < 0 || high.X > Screen.Width || high.Y > Screen.Height) flaws.Add($"off the screen: {what}");
            if (PlateOf(label) is var plate && plate != null && !Holds(plate.OnScreen(), low, high)) flaws.Add($"out of its plate: {what}");
            texts.Add((label, low, high));
        }
        // What is drawn later lies above.
        var drawn = Hud.Owner.GetAllInChildren<Graphic>().ToList();
        foreach (var picture in drawn.OfType<Image>())
        {
            if (picture.Sprite is null || picture.Name.StartsWith("Fx", StringComparison.Ordinal) || Faded(picture)) continue;
            var (low, high) = picture.Box.OnScreen();
            foreach (var (label, from, to) in texts)
                if (SamePanel(picture, label) && drawn.IndexOf(picture) > drawn.IndexOf(label) && Meet(low, high, from, to))
                    flaws.Add($"{Path(picture)} touches {Path(label)} \"{label.Text}\"");
        }
        for (var i = 0; i < texts.Count; i++)
            for (var k = i + 1; k < texts.Count; k++)
            {
                var (one, other) = (texts[i], texts[k]);
                if (SamePanel(one.Label, other.Label) && Meet(one.Low, one.High, other.Low, other.High))
                    flaws.Add($"written over each other: \"{one.Label.Text}\" and {Path(other.Label)} \"{other.Label.Text}\"");
            }
        return flaws;
    }

    public static bool Meet(Vector2 lowA, Vector2 highA, Vector2 lowB, Vector2 highB) =>
        lowA.X < highB.X - 1 && lowB.X < highA.X - 1 && lowA.Y < highB.Y - 1 && lowB.Y < highA.Y - 1;

    private static bool Holds((Vector2 Low, Vector2 High) plate, Vector2 low, Vector2 high) =>
        low.X >= plate.Low.X && low.Y >= plate.Low.Y && high.X <= plate.High.X && high.Y <= plate.High.Y;

    private static string Path(Component thing) => $"{thing.Transform.Parent!.Name}/{thing.Name}";

    private static bool Faded(Component thing) => thing.Owner.GetInParents<FadeGroup>() is { Alpha: < .01f };

    /// <summary>The nearest plate below a text: a picture whose edges keep their size.</summary>
    private static Box? PlateOf(Component text)
    {
        for (var at = text.Transform.Parent; at != null; at = at.Parent)
            if (at.Owner.Get<Image>() is { Sprite.Border.X: > 0 } plate) return plate.Box;
        return null;
    }

    /// <summary>Panels may lie over each other; what stands on one panel may not.</summary>
    private bool SamePanel(Component a, Component b) => PanelOf(a) == PanelOf(b);

    private Transform PanelOf(Component thing)
    {
        var at = thing.Transform;
        while (at.Parent != Hud.CanvasRect.Transform) at = at.Parent!;
        return at;
    }
}
