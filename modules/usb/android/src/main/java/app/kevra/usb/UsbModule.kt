package app.kevra.usb

import android.app.PendingIntent
import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.hardware.usb.UsbConstants
import android.hardware.usb.UsbDevice
import android.hardware.usb.UsbDeviceConnection
import android.hardware.usb.UsbEndpoint
import android.hardware.usb.UsbInterface
import android.hardware.usb.UsbManager
import android.os.Build
import androidx.core.content.ContextCompat
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.util.concurrent.ConcurrentHashMap
import kotlinx.coroutines.CompletableDeferred
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.withContext

private const val PERMISSION = "app.kevra.usb.PERMISSION"

/** Scales are plugged in through an adapter of this maker. The devices of use also stand in `usb_devices.xml`. */
private const val SERIAL_ADAPTERS = 0x067B

/** The most bytes that the system transfers at once. */
private const val LARGEST_TRANSFER = 16384

/** Milliseconds after which a stream looks whether somebody still listens. */
private const val STREAM_TURN = 500

/** A device that is open, with the part of it that takes texts. */
private class Line(
  val connection: UsbDeviceConnection,
  val part: UsbInterface,
  val out: UsbEndpoint,
  val back: UsbEndpoint
)

class UsbModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()
  private val manager: UsbManager
    get() = context.getSystemService(Context.USB_SERVICE) as UsbManager

  private val lines = ConcurrentHashMap<String, Line>()
  private val questions = ConcurrentHashMap<String, CompletableDeferred<Unit>>()
  private val streams = ConcurrentHashMap<String, Thread>()

  private val receiver = object : BroadcastReceiver() {
    override fun onReceive(context: Context, intent: Intent) {
      @Suppress("DEPRECATION")
      val device = intent.getParcelableExtra<UsbDevice>(UsbManager.EXTRA_DEVICE) ?: return
      if (!isOfUse(device)) return
      when (intent.action) {
        PERMISSION -> questions.remove(device.deviceName)?.complete(Unit)
        UsbManager.ACTION_USB_DEVICE_ATTACHED -> tell("DEVICE_ATTACHED", device)
        UsbManager.ACTION_USB_DEVICE_DETACHED -> {
          questions.remove(device.deviceName)?.complete(Unit)
          disconnect(device)
          tell("DEVICE_DETACHED", device)
        }
      }
    }
  }

  override fun definition() = ModuleDefinition {
    Name("KevraUsb")

    Events("onChange", "onSerialData")

    OnCreate {
      val actions = IntentFilter(PERMISSION)
      actions.addAction(UsbManager.ACTION_USB_DEVICE_ATTACHED)
      actions.addAction(UsbManager.ACTION_USB_DEVICE_DETACHED)
      ContextCompat.registerReceiver(context, receiver, actions, ContextCompat.RECEIVER_NOT_EXPORTED)
    }

    OnDestroy {
      context.unregisterReceiver(receiver)
      streams.clear()
      lines.values.forEach { it.connection.close() }
      lines.clear()
    }

    AsyncFunction("getAttachedDevices") {
      manager.deviceList.values.filter { isOfUse(it) }.map { describe(it) }
    }

    AsyncFunction("getPeripherals") {
      manager.deviceList.values.map { describeFully(it) }
    }

    AsyncFunction("obtainPermission") Coroutine { id: String ->
      val device = manager.deviceList[id]
      if (device != null && !manager.hasPermission(device)) {
        val answer = questions.getOrPut(id) { CompletableDeferred() }
        manager.requestPermission(device, createAnswer())
        answer.await()
      }
      manager.deviceList[id]?.let { describe(it) }
    }

    AsyncFunction("connect") Coroutine { id: String ->
      withContext(Dispatchers.IO) {
        val device = manager.deviceList[id]
        when {
          device == null -> "DEVICE_NOT_FOUND"
          !manager.hasPermission(device) -> "PERMISSION_NOT_GRANTED"
          else -> if (open(device)) "CONNECTED" else "CONNECT_FAILED"
        }
      }
    }

    AsyncFunction("disconnect") { id: String ->
      manager.deviceList[id]?.let { disconnect(it) }
    }

    AsyncFunction("send") Coroutine { id: String, text: String, milliseconds: Int ->
      // Looked up now, so that a text that was cancelled before it was written doesn't go to the next connection.
      val line = lines[id]
      withContext(Dispatchers.IO) {
        when {
          !manager.deviceList.containsKey(id) -> "DEVICE_NOT_FOUND"
          line == null -> "DEVICE_NOT_CONNECTED"
          else -> if (write(line, text.toByteArray(), milliseconds)) "SEND_COMPLETE" else "WRITE_FAILED"
        }
      }
    }

    AsyncFunction("read") Coroutine { id: String, milliseconds: Int, length: Int ->
      withContext(Dispatchers.IO) {
        lines[id]?.let { line ->
          val bytes = ByteArray(length)
          val count = line.connection.bulkTransfer(line.back, bytes, length, milliseconds)
          if (count > 0) bytes.take(count).joinToString("") { "%02x".format(it) } else null
        }
      }
    }

    AsyncFunction("stream") Coroutine { id: String, baudRate: Int ->
      val stream = Thread { read(id, baudRate) }
      // Noted before the device is opened, so that a stop that comes meanwhile ends it.
      streams[id] = stream
      withContext(Dispatchers.IO) {
        val device = manager.deviceList[id]
        if (device != null && manager.hasPermission(device) && open(device) && streams[id] === stream) stream.start()
      }
      Unit
    }

    AsyncFunction("stopStream") { id: String ->
      streams.remove(id)
      Unit
    }
  }

  /** Reads from the device, in place of an earlier stream that may still wait for its last piece. */
  private fun read(id: String, baudRate: Int) {
    val line = lines[id] ?: return
    startAdapter(line.connection, baudRate)
    val bytes = ByteArray(line.back.maxPacketSize)
    while (streams[id] === Thread.currentThread() && lines[id] === line) {
      val count = line.connection.bulkTransfer(line.back, bytes, bytes.size, STREAM_TURN)
      if (count > 0 && streams[id] === Thread.currentThread())
        sendEvent("onSerialData", mapOf("id" to id, "text" to String(bytes, 0, count, Charsets.ISO_8859_1)))
    }
  }

  private fun isOfUse(device: UsbDevice): Boolean =
    device.vendorId == SERIAL_ADAPTERS || partsOf(device).any { it.interfaceClass == UsbConstants.USB_CLASS_PRINTER }

  private fun partsOf(device: UsbDevice): List<UsbInterface> =
    (0 until device.interfaceCount).map { device.getInterface(it) }

  private fun describe(device: UsbDevice): Map<String, Any?> {
    val permission = manager.hasPermission(device)
    return mapOf(
      "id" to device.deviceName,
      "manufacturer" to device.manufacturerName,
      // The system only gives the serial number to applications that may use the device.
      "serial" to if (permission) device.serialNumber?.ifBlank { null } ?: nameAdapter(device) else null,
      "permission" to permission,
      "connected" to lines.containsKey(device.deviceName)
    )
  }

  /** Common adapters have no serial number. A scale behind one is known by its vendor and product, as in browsers. */
  private fun nameAdapter(device: UsbDevice): String? =
    if (device.vendorId == SERIAL_ADAPTERS) "%04x:%04x".format(device.vendorId, device.productId) else null

  private fun describeFully(device: UsbDevice): Map<String, Any?> =
    describe(device) + mapOf(
      "vendorId" to device.vendorId,
      "productId" to device.productId,
      "productName" to device.productName,
      "usbVersion" to device.version,
      "interfaceClasses" to partsOf(device).map { it.interfaceClass }
    )

  private fun tell(type: String, device: UsbDevice) {
    sendEvent("onChange", mapOf("type" to type, "device" to describe(device)))
  }

  /** The intent into which the system writes people's answer. */
  private fun createAnswer(): PendingIntent {
    val flags = if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) PendingIntent.FLAG_MUTABLE else 0
    return PendingIntent.getBroadcast(context, 0, Intent(PERMISSION).setPackage(context.packageName), flags)
  }

  /** Succeeds for a device that is open already: a second line would take it away from the first. */
  @Synchronized
  private fun open(device: UsbDevice): Boolean {
    if (lines.containsKey(device.deviceName)) return true
    for (part in partsOf(device)) {
      val endpoints = (0 until part.endpointCount)
        .map { part.getEndpoint(it) }
        .filter { it.type == UsbConstants.USB_ENDPOINT_XFER_BULK }
      val out = endpoints.find { it.direction == UsbConstants.USB_DIR_OUT } ?: continue
      val back = endpoints.find { it.direction == UsbConstants.USB_DIR_IN } ?: continue
      val connection = manager.openDevice(device) ?: return false
      if (connection.claimInterface(part, true)) {
        lines[device.deviceName] = Line(connection, part, out, back)
        return true
      }
      connection.close()
    }
    return false
  }

  @Synchronized
  private fun disconnect(device: UsbDevice) {
    val line = lines.remove(device.deviceName) ?: return
    line.connection.releaseInterface(line.part)
    line.connection.close()
    tell("DISCONNECTED", device)
  }

  private fun write(line: Line, bytes: ByteArray, milliseconds: Int): Boolean {
    val end = System.nanoTime() + milliseconds * 1_000_000L
    var at = 0
    while (at < bytes.size) {
      val left = ((end - System.nanoTime()) / 1_000_000L).toInt()
      // 0 would wait for ever.
      if (left < 1) return false
      val length = minOf(bytes.size - at, LARGEST_TRANSFER)
      val count = line.connection.bulkTransfer(line.out, bytes, at, length, left)
      if (count < 0) return false
      at += count
    }
    return true
  }
}
