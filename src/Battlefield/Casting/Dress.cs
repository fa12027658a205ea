namespace Battlefield.Casting;

internal static class Dress
{
    extension(SceneObject made)
    {
        /// <summary>Adds something that is only there to be seen and heard. Where nobody looks it is left out.</summary>
        public void Wear<T>(Action<T>? fit = null)
            where T : Component, new()
        {
            if (!Platform.Current.HasGraphics) return;
            var worn = made.Add<T>();
            fit?.Invoke(worn);
        }
    }
}
