package expo.modules.webdata

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.NetworkingModule
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import okhttp3.ConnectionPool
import okhttp3.RequestBody
import okio.BufferedSink

/**
 * If the connection is lost before the response arrives, OkHttp sends the request again, even if it is a payment.
 * This package prevents that for all requests with a body, so that the app can ask the customer first.
 */
class SingleRequestPackage : Package, ApplicationLifecycleListener {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> = listOf(this)

  override fun onCreate(application: Application) {
    val connections = ConnectionPool()
    NetworkingModule.setCustomClientBuilder { client ->
      // Responses can contain personal data. Without the cache, none stay on the phone after signing out.
      client.cache(null).connectionPool(connections).addInterceptor { chain ->
        val request = chain.request()
        val body = request.body ?: return@addInterceptor chain.proceed(request)
        // The server may already have closed an idle connection. Without a retry, the request would fail.
        connections.evictAll()
        chain.proceed(request.newBuilder().method(request.method, OneShotBody(body)).build())
      }
    }
  }
}

private class OneShotBody(private val body: RequestBody) : RequestBody() {
  override fun contentType() = body.contentType()

  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)

  override fun isOneShot() = true
}
