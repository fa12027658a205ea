using Battlefield.Audio;

namespace Battlefield.Scenes;

/// <summary>Plays the call to the guns, before the first shell of a strike falls.</summary>
[OnlyOne]
public sealed class BarrageFigure : Component
{
    protected override void OnStart() => BattleSounds.Instance.OrNull()?.Play("barrageCall", Transform.Position);
}
