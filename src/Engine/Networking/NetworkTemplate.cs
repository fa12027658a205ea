namespace Engine.Networking;

/// <summary>A kind of object that the server may make appear on all machines.</summary>
/// <param name="Body">Builds it, as it also is without a session.</param>
/// <param name="Wire">Adds what only a session needs.</param>
public sealed record NetworkTemplate(Template Body, Action<SceneObject> Wire);
