using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Capture;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.Interface;

namespace Roguelike.Tests.Hud;

/// <summary>The interface of a run over an empty stage, with a search for flaws that a player would complain about.</summary>
internal sealed class Page : IDisposable
{
    public Page(int width = 1920, int height = 1080, UiLanguage language = UiLanguage.English)
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        GameTime.Reset();
        (Screen.Width, Screen.Height, Screen.SafeArea) = (width, height, new(0, 0, width, height));
        UiLocalization.Select(language);
        MetaSave.Borrow(new());
        HeroClasses.Selected = HeroClass.Swordsman;
        Hero = Stage.Open().Hero;
        Run = SceneObject.CreateInactive("Run").Add<RoguelikeGameController>();
        Run.Hero = Hero;
        Run.Owner.SetActive(true);
        Pass(2);
        Hud = Find.First<RoguelikeHUD>()!;
        // An earlier test may have used a gamepad. This key makes the interface show keys again.
        Tap(Key.LeftShift);
    }

    public PlayerController Hero { get; }

    public RoguelikeGameController Run { get; }

    public RoguelikeHUD Hud { get; }

    public void Dispose()
    {
        Input.ReleaseAll();
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        UiLocalization.Select(UiLanguage.English);
        MetaSave.Restore();
        RouteMapView.Pinned = false;
        Clock.FixedFrameSeconds = 0;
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

    /// <summary>Clicks the first visible button of that name.</summary>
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

    /// <summary>Returns every text that is cut off, sticks out of its plate or the screen, or covers another one.</summary>
    public List<string> Flaws() => TextFlaws.Find(Hud.CanvasRect);
}
