using Content.Bodies;
using Content.Effects;

namespace Roguelike.Scenes;

/// <summary>
/// What a fight needs at once but takes a while to make: the font of its damage numbers, the archer's bow, and what it takes to write the
/// player's record, which is first saved at the moment when a wave is cleared. Once it is, the road signs show what lies ahead.
/// </summary>
public static class FightPreparations
{
    public static void Prepare()
    {
        _ = (PopupFont.Font, Bowgear.Archer, new MetaSave().ToJson());
        SignBoardArt.Prepare();
    }
}
