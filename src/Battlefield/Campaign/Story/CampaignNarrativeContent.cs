namespace Battlefield.Campaign.Story;

/// <summary>Everything that the narrator says, in English.</summary>
internal static class CampaignNarrativeContent
{
    /// <summary>The villages' own texts, in the order of the road.</summary>
    public static IReadOnlyList<NarrativeChapter> Chapters { get; } =
    [
        new("Shatoy", guideConstruction: true, "SHATOY · THE FIRST WATCH",
            "The village has entrusted you with its first watch. Select a ruined tower to begin preparing the defenses.",
            "Our watch is taking shape. Fill a tower's Builders, Archers and Swords requirements to upgrade it automatically. A small camp "
            + "sleeps beside the village: select it and send our people in, and it will never raid us."),
        new("Veduchi", guideConstruction: true, "VEDUCHI · A WIDER WATCH",
            "Word of your watch has reached Veduchi. Raise towers along the approaches; one strong position cannot cover every road.",
            "Give each approach its own watch. Use the troop multiplier to send larger groups, and keep gold for reinforcements."),
        new("ItumKali", guideConstruction: true, "ITUM KALI · HOLD THE APPROACHES",
            "The watch must hold more ground now. Scout the roads to the village, then place garrisons where the raiders must pass.",
            "A captured enemy camp stops sending waves and becomes a forward rally point. Select it to inspect the forces needed to take it. "
            + "Slingers come by the eastern road: their stones fly farther than a low tower's arrows."),
        new("NohchKeloy", guideConstruction: false, "NOHCH KELOY · THE RAVINE",
            "Two camps attack separate valleys from the start. Seven tower sites cover three approaches; no single position can hold every "
            + "road. At 8 total owned tower levels, the western flank wakes.",
            "Spread your garrisons across the west, middle and east approaches. Keep a defense by the outer western road before your towers "
            + "reach 8 total levels."),
        new("KezenoyAm", guideConstruction: false, "KEZENOY AM · THE MOUNTAIN LAKE",
            "All three mountain camps are already sending veteran raiders. This siege demands major camp upgrades. Defend both shores from the "
            + "start.",
            "Reinforcements must travel around the lake while every camp attacks. Invest in permanent damage, attack speed, health and income "
            + "upgrades to hold both shores."),
        new("Tutorial", guideConstruction: true, "TUTORIAL · THE FIRST WATCH",
            "Select either ruined tower. Send one Builder, one Archer and one Swordsman to raise it. Gold arrives slowly, so recruit one "
            + "warrior at a time.",
            "Fill each tower's three troop requirements to upgrade it. Both towers stop at level 3. The second camp wakes at 3 total owned "
            + "tower levels. Survive both camps' short raids to finish.",
            "TWO TOWERS · THREE LEVELS"),
    ];

    /// <summary>What he says in every village.</summary>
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

    /// <summary>What he says otherwise where towers are small and people come one by one.</summary>
    public static IReadOnlyList<NarrativeLine> TutorialLines { get; } =
    [
        new(NarrativeBeat.TowerUpgraded, "THE WATCH GROWS STRONGER",
            "Your tower has grown stronger. Fill the next three requirements to reach level 3, the maximum in this tutorial. Prepare the "
            + "second tower too."),
        new(NarrativeBeat.RaiseTower, "STONE BY STONE",
            "Tap BUILDER, ARCHER and SWORD once each. When all three reach this ruin, it becomes your first tower."),
        new(NarrativeBeat.Upgrade, "PREPARE THE NEXT WATCH",
            "Recruit one warrior per tap. Fill the three requirements to upgrade. Towers stop at level 3 here; try bringing both towers to "
            + "that level."),
    ];
}
