using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Application.Tests")]
