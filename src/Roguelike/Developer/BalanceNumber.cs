using System.Globalization;

namespace Roguelike.Developer;

/// <summary>A number of the balance that developers can try out with another value.</summary>
public sealed class BalanceNumber(string name, string help) : Setting(name, SettingValues.Number(), help)
{
    public override string Text => WaveManager.Tune.TryGetValue(Name, out var value) ? value.ToString(CultureInfo.InvariantCulture) : "";
}
