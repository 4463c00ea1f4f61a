package app.kevra.bluetooth

import android.annotation.SuppressLint
import android.bluetooth.BluetoothAdapter
import android.bluetooth.BluetoothSocket
import java.io.IOException
import java.util.UUID
import java.util.concurrent.ConcurrentHashMap
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.delay
import kotlinx.coroutines.launch
import kotlinx.coroutines.sync.Mutex
import kotlinx.coroutines.sync.withLock
import kotlinx.coroutines.withContext

/** The standard id of serial lines over Bluetooth. */
private val SERIAL_LINE = UUID.fromString("00001101-0000-1000-8000-00805F9B34FB")

/** Milliseconds after which no caller waits for an answer any more. */
private const val LONGEST_USE = 20_000L

private class Line(val socket: BluetoothSocket) {
  /** A device takes one connection, and answers one question at a time. */
  val turn = Mutex()
}

/** The serial lines to devices, by address. They stay open between two uses. */
@SuppressLint("MissingPermission")
internal class Lines(private val findAdapter: () -> BluetoothAdapter?) {
  private val lines = ConcurrentHashMap<String, Line>()

  /**
   * Runs some work with a device, and connects first if necessary. The line is registered before it is connected, and
   * the functions of a module begin in the order of their calls. So a disconnection ends all calls before it, and none
   * after it.
   */
  suspend fun <Result> use(id: String, work: suspend (BluetoothSocket) -> Result): Result {
    val line = lines.getOrPut(id) {
      val device = findAdapter()?.getRemoteDevice(id) ?: throw IOException("There is no Bluetooth")
      Line(device.createRfcommSocketToServiceRecord(SERIAL_LINE))
    }
    return line.turn.withLock {
      withContext(Dispatchers.IO) {
        // Only closing the line can end a call that waits for the device, so a timer does that.
        val limit = launch {
          delay(LONGEST_USE)
          end(id, line)
        }
        try {
          if (!line.socket.isConnected) {
            // Ends a running search, which would keep the radio busy.
            findAdapter()?.cancelDiscovery()
            line.socket.connect()
          }
          work(line.socket)
        } catch (error: Exception) {
          end(id, line)
          throw error
        } finally {
          limit.cancel()
        }
      }
    }
  }

  fun end(id: String) {
    lines[id]?.let { end(id, it) }
  }

  /**
   * Ends the line to a device that was switched off or has left, since it would still pass for a good one. Whoever uses the
   * line finds out by themselves: it may also be a newer one, to a device that is back.
   */
  suspend fun endAfterUse(id: String) {
    val line = lines[id] ?: return
    line.turn.withLock {
      try {
        end(id, line)
      } catch (_: IOException) {
        // Nobody waits for this, and an error would end the application.
      }
    }
  }

  fun endAll() = lines.keys.forEach { end(it) }

  /** Ends this line, but not a newer one to the same device. */
  private fun end(id: String, line: Line) {
    lines.remove(id, line)
    line.socket.close()
  }
}
