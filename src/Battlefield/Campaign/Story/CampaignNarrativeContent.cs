namespace Battlefield.Campaign.Story;

/// <summary>
/// The narrator's texts that all villages share, in English. Those of a single village are in its <see cref="NarrativeChapter"/>.
/// </summary>
internal static class CampaignNarrativeContent
{
    public static IReadOnlyList<NarrativeLine> Lines { get; } =
    [
        new(NarrativeBeat.VillageDanger, "THE VILLAGE IS IN DANGER",
            "The defenses are giving way. Reinforce the roads nearest the village before more raiders break through."),
        new(NarrativeBeat.VillageHit, "RAIDERS AT THE VILLAGE",
            "Some raiders slipped through. The heart counter shows the village's remaining health; strengthen the approach they used."),
        new(NarrativeBeat.FlankMobilizing, "WESTERN FLANK MOBILIZING",
            "Our cliff towers have drawn their attention. Raiders take the outer road in {seconds}s."),
        new(NarrativeBeat.FlankActive, "A RAID BEYOND THE RAVINE",
            "The western camp has joined the battle. Its raiders skirt the cliffs and approach the village along the outer road."),
        new(NarrativeBeat.FlankSecured, "THE WESTERN ROAD IS OURS",
            "The flank camp is under our control. Its raiders have stopped mobilizing; the camp is now a forward rally point."),
        new(NarrativeBeat.FlankNear, "THE WESTERN SCOUTS ARE WATCHING",
            "Our cliff towers total {levels}/{threshold} levels. At {threshold}, the western camp will send raiders around the ravine."),
        new(NarrativeBeat.FlankDormant, "WESTERN FLANK DORMANT · {levels}/{threshold}",
            "At {threshold} total owned cliff tower levels, this camp will mobilize. Its road bypasses the ravine."),
        new(NarrativeBeat.Boss, "A CHAMPION JOINS THE RAID",
            "The scouts have sighted a stronger foe among the raiders. Reinforce the towers guarding its approach."),
        new(NarrativeBeat.TowerLost, "A WATCHTOWER HAS FALLEN",
            "There is a gap in our defense. Select the ruins and refill their troop requirements to rebuild the tower."),
        new(NarrativeBeat.FirstRaid, "MOVEMENT ON THE ROAD",
            "The first raiders are coming. Your towers fire automatically; keep their garrisons strong and watch the roads to the village."),
        new(NarrativeBeat.BreathingRoom, "THE ROAD IS QUIET · FOR NOW",
            "The last raider has fallen. Use this breathing room to send reinforcements before the next wave."),
        new(NarrativeBeat.CampCaptured, "A NEW FOOTHOLD",
            "An enemy camp now flies our colors. Its waves have stopped, and our reinforcements can rally from there."),
        new(NarrativeBeat.TowerUpgraded, "THE WATCH GROWS STRONGER",
            "A tower has risen another level. Its troop requirements have grown too; keep filling the garrison to prepare the next upgrade."),
        new(NarrativeBeat.ArchersPosted, "BOWS ABOVE THE ROAD",
            "Our archers have reached a standing tower. They strengthen its fire; swordsmen help it withstand attacks."),
        new(NarrativeBeat.TowerBuilt, "THE FIRST TOWER STANDS",
            "The village has a watchtower again. Keep its garrison supplied: archers strengthen its fire, and swordsmen help it withstand "
            + "attacks."),
        new(NarrativeBeat.TroopsOnRoad, "HELP IS ON THE WAY",
            "Our people are traveling from the village. Fill all three troop requirements shown above; the tower rises when everyone arrives."),
        new(NarrativeBeat.RaiseTower, "STONE BY STONE",
            "Send BUILDERS, ARCHERS and SWORDS to this ruin. Fill the three requirements above to raise the tower automatically."),
        new(NarrativeBeat.SelectTower, "CHOOSE OUR FIRST WATCHTOWER",
            "Select a ruined tower. Drag the ground to explore; pinch or scroll to see more of the approaches."),
        new(NarrativeBeat.Garrison, "POST THE WATCH",
            "Select a standing tower, then tap ARCHER. Troops travel from the village; the garrison count rises when they arrive."),
        new(NarrativeBeat.Upgrade, "PREPARE THE NEXT WATCH",
            "Fill a tower's Builders, Archers and Swords requirements to upgrade it. The troop multiplier sends larger groups with each tap."),
    ];
}
