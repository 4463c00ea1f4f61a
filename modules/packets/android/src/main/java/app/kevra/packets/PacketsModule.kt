package app.kevra.packets

import android.util.Base64
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import expo.modules.kotlin.records.Field
import expo.modules.kotlin.records.Record
import java.io.IOException
import java.net.DatagramPacket
import java.net.DatagramSocket
import java.net.InetAddress
import java.net.InetSocketAddress
import java.net.SocketException
import java.net.SocketTimeoutException
import java.util.concurrent.ConcurrentHashMap
import kotlin.concurrent.thread
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.ensureActive
import kotlinx.coroutines.withContext

/** The answer of a printer takes some hundred bytes. */
private const val LARGEST_ANSWER = 4096

internal class Packet : Record {
  @Field val address: String = ""
  @Field val port: Int = 0
  /** Base64. */
  @Field val data: String = ""
  @Field val isBroadcast: Boolean = false
  @Field val reusesAddress: Boolean = false
}

class PacketsModule : Module() {
  /** The ports that are open. */
  private val ports = ConcurrentHashMap<Int, DatagramSocket>()

  override fun definition() = ModuleDefinition {
    Name("KevraPackets")

    Events("onAnswer", "onArrival")

    AsyncFunction("ask") Coroutine { id: Int, packet: Packet, milliseconds: Int ->
      withContext(Dispatchers.IO) {
        DatagramSocket(null).use { socket ->
          socket.reuseAddress = packet.reusesAddress
          socket.broadcast = packet.isBroadcast
          socket.bind(InetSocketAddress(0))
          val data = Base64.decode(packet.data, Base64.DEFAULT)
          socket.send(DatagramPacket(data, data.size, InetAddress.getByName(packet.address), packet.port))

          val end = System.nanoTime() + milliseconds * 1_000_000L
          val answer = DatagramPacket(ByteArray(LARGEST_ANSWER), LARGEST_ANSWER)
          while (true) {
            ensureActive()
            val left = (end - System.nanoTime()) / 1_000_000L
            // 0 would wait for ever.
            if (left < 1) break
            socket.soTimeout = left.toInt()
            try {
              answer.length = LARGEST_ANSWER
              socket.receive(answer)
            } catch (_: SocketTimeoutException) {
              break
            }
            val text = Base64.encodeToString(answer.data, answer.offset, answer.length, Base64.NO_WRAP)
            sendEvent("onAnswer", mapOf("id" to id, "data" to text))
          }
        }
      }
    }

    AsyncFunction("open") Coroutine { id: Int, address: String, port: Int ->
      withContext(Dispatchers.IO) {
        val socket = DatagramSocket(InetSocketAddress(InetAddress.getByName(address), port))
        ports[id] = socket
        listen(id, socket)
      }
    }

    AsyncFunction("send") Coroutine { id: Int, data: String, address: String, port: Int ->
      withContext(Dispatchers.IO) {
        val socket = ports[id] ?: throw SocketException("The port is closed")
        val bytes = Base64.decode(data, Base64.DEFAULT)
        socket.send(DatagramPacket(bytes, bytes.size, InetAddress.getByName(address), port))
      }
    }

    AsyncFunction("close") { id: Int ->
      ports.remove(id)?.close()
    }

    OnDestroy {
      ports.values.forEach { it.close() }
      ports.clear()
    }
  }

  /** Listens until the port is closed. */
  private fun listen(id: Int, socket: DatagramSocket) {
    thread(isDaemon = true) {
      val packet = DatagramPacket(ByteArray(LARGEST_ANSWER), LARGEST_ANSWER)
      try {
        while (true) {
          packet.length = LARGEST_ANSWER
          socket.receive(packet)
          val arrival = mapOf(
            "id" to id,
            "data" to Base64.encodeToString(packet.data, packet.offset, packet.length, Base64.NO_WRAP),
            "address" to packet.address.hostAddress,
            "port" to packet.port
          )
          sendEvent("onArrival", arrival)
        }
      } catch (_: IOException) {
        // The port was closed.
      }
    }
  }
}
