package app.kevra.wifi

import android.content.Context
import android.net.wifi.WifiManager
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class WifiModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("KevraWifi")

    AsyncFunction("getName") {
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      val wifi = context.applicationContext.getSystemService(Context.WIFI_SERVICE) as WifiManager
      // What replaces `connectionInfo` tells the name only to whoever has followed the network from the start.
      @Suppress("DEPRECATION")
      val name = wifi.connectionInfo?.ssid
      // A name stands in quotes. Without them it is a text of the system's, such as "<unknown ssid>".
      name?.takeIf { it.length > 2 && it.startsWith("\"") }?.removeSurrounding("\"")
    }
  }
}
