using Content.Sounds.Synthesis;
using Engine;
using Engine.Audio;
using Engine.Numerics;

namespace Content.Sounds;

/// <summary>Makes the clips of a kit on all cores. The same recipes always give the same clips.</summary>
public static class ClipBuilder
{
    /// <summary>Makes all clips. May be called from any thread, which is busy until the last clip is done.</summary>
    public static ClipSet Build(IReadOnlyCollection<Recipe> recipes)
    {
        var slots = recipes.ToDictionary(recipe => recipe.Slot, recipe => new SoundClip[recipe.TakeCount]);
        // Loops take longest, so they go first, and the short clips fill the gaps.
        var jobs = recipes.OrderByDescending(recipe => recipe.Loop).ThenBy(recipe => recipe.TakeCount)
            .SelectMany(recipe => Enumerable.Range(0, recipe.TakeCount).Select(take => (Recipe: recipe, Take: take))).ToArray();
        AllCores.ForEach(jobs, job =>
        {
            var (recipe, take) = job;
            slots[recipe.Slot][take] = DiskCache.Get(() => Make(recipe, take), compress: false);
        });
        return new ClipSet(slots);
    }

    /// <summary>Makes one take of a recipe.</summary>
    public static SoundClip Make(Recipe recipe, int take)
    {
        var sound = recipe.Make(new Dice(Seed(recipe.Slot, take)), new Take(take));
        Mastering.Finish(sound, recipe.Role, recipe.Loop);
        var name = recipe.TakeCount > 1 ? $"{recipe.Slot}{take + 1}" : recipe.Slot;
        return recipe.HasHighTones ? new SoundClip(name, sound.AddHighTones().Samples, 2 * Sound.Rate) : new SoundClip(name, sound.Samples);
    }

    /// <summary>
    /// Returns the seed of a take's random numbers. The hash codes of .NET differ from one start to the next, so the slot's letters are
    /// hashed here.
    /// </summary>
    private static int Seed(string slot, int take)
    {
        var seed = 2166136261u;
        foreach (var letter in slot) seed = (seed ^ letter) * 16777619u;
        return (int)(seed + (uint)take * 7919u);
    }
}
