package et.vorl.rured

import android.os.SystemClock
import com.facebook.react.modules.network.NetworkingModule
import java.util.Collections
import java.util.WeakHashMap
import java.util.concurrent.TimeUnit
import okhttp3.Call
import okhttp3.Connection
import okhttp3.EventListener
import okhttp3.Protocol
import okhttp3.Request
import okhttp3.RequestBody
import okhttp3.RequestBody.Companion.toRequestBody
import okio.BufferedSink

/** How the phone's HTTP library sends the app's calls. */
fun setUpHttpClient() =
  NetworkingModule.setCustomClientBuilder { client ->
    client.addInterceptor { call ->
      val request = call.request()
      call.proceed(
        if (request.isReading) request
        else request.newBuilder().method(request.method, SentOnce(request.body)).build()
      )
    }
    client.eventListener(RestedLines)
    // All calls share a line, and one that has died without a word would hold them up for many minutes. The answer to a
    // ping waits behind all that is on its way: asked more often, a slow line would pass for dead.
    client.pingInterval(30, TimeUnit.SECONDS)
    // For the same reason, little of an upload is on its way at a time.
    client.addNetworkInterceptor { call ->
      call.connection()?.socket()?.sendBufferSize = 64 * 1024
      call.proceed(call.request())
    }
  }

private val Request.isReading
  get() = method == "GET" || method == "HEAD"

/**
 * Many servers close a line that has rested for five seconds, and the library notices only after ten. What it sends into
 * a closed line is lost, and a change has no second attempt: it takes no line that has rested.
 */
private object RestedLines : EventListener() {
  private val restingSince = Collections.synchronizedMap(WeakHashMap<Connection, Long>())

  override fun connectionReleased(call: Call, connection: Connection) {
    // The clock that also goes on while the phone sleeps.
    restingSince[connection] = SystemClock.elapsedRealtime()
  }

  override fun connectionAcquired(call: Call, connection: Connection) {
    // HTTP/2 hears at once that its line was closed, and other calls may be on it.
    if (call.request().isReading || connection.protocol() == Protocol.HTTP_2) return
    val since = restingSince[connection] ?: return
    // The library finds it closed and opens another. Some versions of Android close it and throw all the same.
    if (SystemClock.elapsedRealtime() - since > 3_000) runCatching { connection.socket().close() }
  }
}

/**
 * What changes something at the school. Left to itself, the library sends it again when the line breaks before the
 * answer, and the app, which looks at what the school holds before a second attempt, never hears of it.
 */
private class SentOnce(body: RequestBody?) : RequestBody() {
  private val body = body ?: ByteArray(0).toRequestBody()

  override fun isOneShot() = true

  override fun contentType() = body.contentType()

  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
}
