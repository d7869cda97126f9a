package et.vorl.rured

import com.facebook.react.modules.network.NetworkingModule
import java.util.concurrent.TimeUnit
import okhttp3.RequestBody
import okhttp3.RequestBody.Companion.toRequestBody
import okio.BufferedSink

/** How the phone's HTTP library sends the app's calls. */
fun setUpHttpClient() =
  NetworkingModule.setCustomClientBuilder { client ->
    client.addInterceptor { call ->
      val request = call.request()
      val isReading = request.method == "GET" || request.method == "HEAD"
      call.proceed(
        if (isReading) request
        else request.newBuilder().method(request.method, SentOnce(request.body)).build()
      )
    }
    // All calls share a line, and one that has died without a word would hold them up for many minutes. The answer to a
    // ping waits behind all that is on its way: asked more often, a slow line would pass for dead.
    client.pingInterval(30, TimeUnit.SECONDS)
    // For the same reason, little of an upload is on its way at a time.
    client.addNetworkInterceptor { call ->
      call.connection()?.socket()?.sendBufferSize = 64 * 1024
      call.proceed(call.request())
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
