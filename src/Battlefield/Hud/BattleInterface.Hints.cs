using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// Hints without which a player couldn't go on. Each is given once in a battle.
public sealed partial class BattleInterface
{
    /// <summary>Hints that the player has been given.</summary>
    private readonly HashSet<string> hinted = [];

    private void GiveHints()
    {
        // A pad can't tap the ruin.
        if (asksForRuin && GamepadMap.ActiveThisFrame) TellOnce("RB: next place. D-pad and Ⓐ: send people");
        var spawners = Commander.BattleWaves!.Spawners;
        for (var i = 0; i < spawners.Count; i++)
            if (IsEndless(spawners[i])) TellOnce("A roused camp keeps raiding until you take it");
    }

    private void TellOnce(string words)
    {
        if (hinted.Add(words)) hud.Tell(words);
    }

    /// <summary>Whether a camp has sent all its announced raids and sends more, so that the battle can't end before it is taken.</summary>
    private bool IsEndless(EnemySpawner spawner) =>
        spawner != null && spawner.IsEndless && spawner.IsLastWave && spawner.Get<EnemyCamp>()!.AggroVillage == Village;
}
