using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Measures how long the graphics chip takes for a frame. The result comes a few frames later. No frame waits for it.</summary>
sealed class ChipTimer(GL gl) : IDisposable
{
    readonly uint[] questions = [gl.GenQuery(), gl.GenQuery(), gl.GenQuery(), gl.GenQuery()];
    int asked, answered;

    public double Milliseconds { get; private set; }

    /// <summary>Returns false if the results of all earlier queries are still missing. This frame isn't measured then.</summary>
    public bool Begin()
    {
        for (; answered < asked; answered++)
        {
            var question = questions[answered % questions.Length];
            gl.GetQueryObject(question, QueryObjectParameterName.ResultAvailable, out int isThere);
            if (isThere == 0)
                break;
            gl.GetQueryObject(question, QueryObjectParameterName.Result, out ulong nanoseconds);
            Milliseconds = nanoseconds / 1e6;
        }
        if (asked - answered == questions.Length)
            return false;
        gl.BeginQuery(QueryTarget.TimeElapsed, questions[asked++ % questions.Length]);
        return true;
    }

    public void End() => gl.EndQuery(QueryTarget.TimeElapsed);
    public void Dispose() => gl.DeleteQueries(questions);
}
