namespace Roguelike.Developer;

/// <summary>
/// Texts by which unattended runs find the lines of the log that they count or keep. Code that writes such a line and code that looks
/// for it both use these constants.
/// </summary>
public static class LogMarkers
{
    public const string
        // Heroes.
        PerfectDodge = "[Roguelike] perfect dodge", Parry = "[Roguelike] parry", CounterStrike = "[Roguelike] counter strike",
        SecondWind = "[Roguelike] Second Wind triggered", WarCharge = "[Roguelike] war drum: charge",
        WarVolley = "[Roguelike] war drum: volley", BoonPity = "[Roguelike] boon pity applied", HazardBurn = "[Roguelike] hazard burn",

        // Foes.
        WindupStarted = "[Roguelike] enemy windup start", WindupCompleted = "[Roguelike] enemy windup completed",
        AttackCancelled = "[Roguelike] enemy attack cancelled", ThrallSlain = "[Roguelike] thrall slain",
        RockThrown = "[Roguelike] rock thrown", RockDeflected = "[Roguelike] rock deflected",
        ShieldBearers = "[Roguelike] shield-bearers this wave: ", ShieldHeld = "[Roguelike] shield turned a blow",
        DrummerJoined = "[Roguelike] vota drummer joined the pack", DrumSilenced = "[Roguelike] drum silenced",
        Affix = "[UlmarGiant] affix applied: ", DualAffix = "[UlmarGiant] dual affix: ", Abrek = "[Roguelike] abrek",

        // Travel.
        Travelled = "[Roguelike] party traveled to wave", HoardUnclaimed = "[Roguelike] hoard unclaimed",
        PassageCommitted = "[Roguelike] passage committed: ", RouteStop = "[Roguelike] route stop ",
        VillageKinsman = "[Roguelike] village: a kinsman", RestStop = "[Roguelike] rest stop mended",
        SwordPostDrill = "[Roguelike] sword-post drill", HoardSpot = "hoard spot (",
        MapShown = "[Roguelike] route map shown", Trial = "[Trial]";
}
