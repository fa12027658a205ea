/*
 * Builds the pause menu once and leaves it hidden. On touch it has two large buttons, elsewhere
 * rows that name a key beside its action, and both kinds call the same game methods. The caps go
 * into the lists that RefreshKeys switches between keyboard and pad. Graphics and language
 * switches follow below in both layouts.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private Box pausePanel = null!;

    private void BuildPause(Box parent)
    {
        pausePanel = MenuBackdrop(parent, "PausePanel", .55f);
        // The version line hangs 30 below the slab and follows from both numbers: -435 on touch,
        // and 45 - 325 - 30 = -310 elsewhere.
        float height = Touch ? 810 : 650, middle = Touch ? 0 : 45;
        var slab = pausePanel.Plate("Slab", Surface.ModalPanel, Centre, Centre, new(0, middle), new(760, height));
        slab.Frame(UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        var version = pausePanel.Label(
            "Version", "", TextRole.Small, 24, Centre, new(0, middle - height / 2 - 30), 460, UiFactory.Chalk.Faded(.6f));
        LocalizedText.SetLiteral(version, BuildStamp.Label);
        slab.Box.Label("Paused", "PAUSED", TextRole.Heading, 72, Top, new(0, -150), 400);
        Flank(slab.Box, Top, 220, -150);
        slab.Box.Rule("Divider", Top, new(0, -214), 440);
        if (Touch)
        {
            BigButton(slab.Box, "Resume", "Resume", -300, Surface.Primary, game.Resume);
            BigButton(slab.Box, "Abandon", "Abandon the run", -430, Surface.Card, game.Restart);
        }
        else
        {
            var resume = Row("Resume", "—  resume", -290, game.Resume);
            // The slash and the second cap are placed by the measured width of the first. If "Esc"
            // is 60 wide, they stand at 116 and 140.
            var width = KeyOrButton(resume, ("Esc", 40), ("Start", 40), LeftMiddle, 0, 46).Extra.X;
            var or = resume.Label("Or", "/", TextRole.Body, 26, LeftMiddle, new(40 + width + 16, 0), 20, UiFactory.MutedInk);
            // The slash and "Enter" have no twin on the pad. Listed as key caps they vanish in pad
            // mode, where "Start" takes the place of "Esc".
            keyCaps.AddRange([or.Box, resume.KeyCap("Enter", LeftMiddle, 40 + width + 40, 0, 46).Cap.Box]);
            keyCaps.Add(Row("Abandon", "—  abandon the run", -370, game.Restart).KeyCap("Q", LeftMiddle, 40, 0, 46).Cap.Box);
        }
        GraphicsSwitch(slab.Box, Touch ? -560 : -452);
        LanguageSwitch(slab.Box, "PauseLanguage", Top, new(0, Touch ? -690 : -560), 1);
        Entrance.On(pausePanel, 0);
        Entrance.On(slab.Box);
        pausePanel.Owner.SetActive(false);

        // The keys are told beside what they do, and the whole row can be pressed.
        Box Row(string name, string does, float y, Action onTap)
        {
            var strip = slab.Box.Image(name, null, Colour.Clear);
            strip.Box.Place(Top, Centre, new(0, y), new(500, 66));
            var words = strip.Box.Group("Words");
            words.Label("Does", does, TextRole.Body, 28, LeftMiddle, new(250, 0), 240, alignment: TextAlignment.Left);
            strip.Tappable(onTap).Lifted = words;
            return words;
        }
    }

    private void BigButton(Box slab, string name, string label, float y, Surface surface, Action onTap)
    {
        var plate = slab.Plate(name, surface, Top, Centre, new(0, y), new(480, 110), 1.4f);
        var text = plate.Box.Label(
            "Label", label, TextRole.Caption, 30, Centre, default, 440, StoneBronzeUiTheme.TextOn(surface));
        text.BestFit(18);
        plate.Tappable(onTap);
    }
}
