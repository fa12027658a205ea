using Content.Sounds;

namespace Roguelike.Scenes;

/// <summary>Makes the fight's sounds in the background. Until they are ready, the game is silent.</summary>
public static class FightSounds
{
    private static readonly Lazy<ClipSet> Made = new(static () => ClipBuilder.Build(SoundKit.Recipes));

    public static void Prepare()
    {
        var made = Made.Value;
        Game.Post(() =>
        {
            foreach (var slot in made.Slots) JuiceKit.Clips[slot] = made[slot];
        });
    }
}
