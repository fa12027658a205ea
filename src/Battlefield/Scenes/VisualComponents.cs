namespace Battlefield.Scenes;

internal static class VisualComponents
{
    extension(SceneObject made)
    {
        /// <summary>Adds a component that only shows or plays something. It is left out where there are no graphics.</summary>
        public void Wear<T>(Action<T>? fit = null)
            where T : Component, new()
        {
            if (!Platform.Current.HasGraphics) return;
            var worn = made.Add<T>();
            fit?.Invoke(worn);
        }
    }
}
