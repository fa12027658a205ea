namespace Engine;

/// <summary>Indexes all living components by class and interface, so that searches needn't walk the scene trees.</summary>
internal sealed class ComponentIndex
{
    private readonly Dictionary<Type, Roll> rolls = [];
    private readonly Dictionary<Type, Roll[]> rollsOf = [];
    private readonly HashSet<Component> components = [];

    public void Add(Component component)
    {
        components.Add(component);
        foreach (var roll in RollsOf(component.GetType())) roll.Add(component);
    }

    public void Remove(Component component)
    {
        components.Remove(component);
        foreach (var roll in RollsOf(component.GetType())) roll.Remove(component);
    }

    public void UpdateActive(Component component)
    {
        foreach (var roll in RollsOf(component.GetType())) roll.ClearActive();
    }

    public T[] All<T>(bool includeInactive)
        where T : class
    {
        if (!rolls.TryGetValue(typeof(T), out var roll))
        {
            var made = new Roll<T>();
            foreach (var component in components.Where(static component => component is T).OrderBy(static component => component.Id))
                made.Add(component);
            rolls[typeof(T)] = roll = made;
            rollsOf.Clear();
        }
        return ((Roll<T>)roll).List(includeInactive);
    }

    private Roll[] RollsOf(Type type)
    {
        if (!rollsOf.TryGetValue(type, out var found))
            rollsOf[type] = found = [.. rolls.Where(pair => pair.Key.IsAssignableFrom(type)).Select(pair => pair.Value)];
        return found;
    }

    private abstract class Roll
    {
        public abstract void Add(Component component);

        public abstract void Remove(Component component);

        public abstract void ClearActive();
    }

    /// <summary>The components of one type, ordered by id. Hands out the same array until a component is added, removed or switched.</summary>
    private sealed class Roll<T> : Roll
        where T : class
    {
        private readonly List<Component> members = [];
        private T[]? all, active;

        public override void Add(Component component)
        {
            var place = members.Count;
            while (place > 0 && members[place - 1].Id > component.Id) place--;
            members.Insert(place, component);
            all = active = null;
        }

        public override void Remove(Component component)
        {
            int low = 0, high = members.Count - 1;
            while (low < high)
            {
                var middle = (low + high) / 2;
                if (members[middle].Id < component.Id) low = middle + 1;
                else high = middle;
            }
            if (low > high || !ReferenceEquals(members[low], component)) return;
            members.RemoveAt(low);
            all = active = null;
        }

        public override void ClearActive() => active = null;

        public T[] List(bool includeInactive) => includeInactive
            ? all ??= [.. members.Select(static member => (T)(object)member)]
            : active ??= [.. members.Where(static member => member.Owner.Active).Select(static member => (T)(object)member)];
    }
}
