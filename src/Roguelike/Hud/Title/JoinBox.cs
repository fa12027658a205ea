using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The corner of the title where a player hosts a party or joins one, and types its address.</summary>
public sealed class JoinBox : Component
{
    private const int LongestAddress = 45;

    private RoguelikeGameController game = null!;
    private TextField address = null!;
    private Label hint = null!;

    public static JoinBox Create(Box title, RoguelikeGameController game, Action join)
    {
        var plate = title.Plate("JoinBox", PlateKind.Card, 1.6f);
        // Catches clicks beside the field, which would otherwise start a run.
        plate.TakesPointers = true;
        var joinBox = plate.Add<JoinBox>();
        joinBox.game = game;
        joinBox.hint = plate.Box.Label("Hint", "", TextRole.Small, 19, new(0, 1), new(20, -28), -36, alignment: TextAlignment.Left);
        joinBox.hint.Box.AnchorHigh = Vector2.One;
        joinBox.hint.BestFit(13);
        plate.Box.Label("Host", "Host IP", TextRole.Small, 19, new(0, 1), new(20, -74), 74, UiFactory.MutedInk, TextAlignment.Left).BestFit(12);
        var field = plate.Box.Plate("Address", PlateKind.Input, new(0, 1), new(0, .5f), new(98, -74), new(-118, 40), 2.4f);
        field.Box.AnchorHigh = Vector2.One;
        joinBox.address = field.Field("", 20, LongestAddress);
        joinBox.address.Edited += () => game.JoinAddress = joinBox.address.Text;
        joinBox.address.Submitted += join;
        return joinBox;
    }

    protected override void OnUpdate()
    {
        LocalizedText.Set(hint, game.CoopStatus.Length > 0 ? game.CoopStatus : "Co-op:  H host  ·  J / Enter join");
        if (address.Text != game.JoinAddress) address.Text = game.JoinAddress;
    }
}
