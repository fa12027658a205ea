using Battlefield.Hearing;

namespace Battlefield.Casting;

/// <summary>The word to the guns beyond the ridge: it goes out before their first shell comes down.</summary>
[OnlyOne]
public sealed class BarrageFigure : Component
{
    protected override void OnStart() => BattleSounds.Instance.OrNull()?.Play("barrageCall", Transform.Position);
}
