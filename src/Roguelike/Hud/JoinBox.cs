using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The corner of the title where a player hosts a party or joins one, and types its address.</summary>
public sealed class JoinBox : Component
{
    private const int LongestAddress = 45;

    private RoguelikeGameController game = null!;
    private Image field = null!;
    private Label hint = null!, address = null!;

    /// <summary>Keys write the address now and mean nothing else.</summary>
    public static bool Typing { get; private set; }

    public static JoinBox Create(Box title, RoguelikeGameController game)
    {
        var plate = title.Plate("JoinBox", Surface.Card, default, default, new(24), new(300, 112), 1.6f);
        // A click beside the field is no start of a run.
        plate.IsTarget = true;
        var made = plate.Add<JoinBox>();
        made.game = game;
        made.hint = plate.Box.Label("Hint", "", TextRole.Small, 19, new(0, 1), new(20, -28), 264, alignment: TextAlignment.Left);
        UiFactory.BestFit(made.hint, 13, 19);
        var host = plate.Box.Label("Host", "Host IP", TextRole.Small, 19, new(0, 1), new(20, -74), 74, UiFactory.MutedInk, TextAlignment.Left);
        UiFactory.BestFit(host, 12, 19);
        made.field = plate.Box.Plate("Address", Surface.Input, new(0, 1), new(0, .5f), new(98, -74), new(182, 40), 2.4f);
        made.field.IsTarget = true;
        made.field.Add<Button>().Clicked += static () => Type(true);
        made.address = made.field.Box.Label("Text", "", TextRole.Body, 20, alignment: TextAlignment.Left);
        UiFactory.BestFit(made.address, 10, 20);
        made.address.Box.Fill(new(12, 4), new(12, 4));
        return made;
    }

    protected override void OnUpdate()
    {
        if (Typing) Read();
        LocalizedText.Set(hint, game.CoopStatus.Length > 0 ? game.CoopStatus : "Co-op:  H host  ·  J / Enter join");
        var cursor = Typing && Clock.RealNow % 1 < .5f ? "|" : "";
        LocalizedText.SetLiteral(address, game.JoinAddress + cursor);
        address.Colour = Typing ? UiFactory.Moss : UiFactory.Ink;
    }

    protected override void OnDisable() => Type(false);

    private static void Type(bool on) => Typing = Input.TakesText = on;

    private void Read()
    {
        foreach (var letter in Input.Typed)
            if (game.JoinAddress.Length < LongestAddress && !char.IsControl(letter)) game.JoinAddress += letter;
        if (Input.Down(Key.Backspace) && game.JoinAddress.Length > 0) game.JoinAddress = game.JoinAddress[..^1];
        var elsewhere = Input.Down(Key.MouseLeft) && !field.Box.Contains(Input.MousePosition);
        if (elsewhere || Input.Down(Key.Escape) || Input.Down(Key.Tab)) Type(false);
    }
}
