package app.kevra.bluetooth

import android.annotation.SuppressLint
import android.bluetooth.BluetoothAdapter
import android.bluetooth.BluetoothDevice
import android.bluetooth.BluetoothManager
import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.util.Base64
import androidx.core.content.ContextCompat
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.ByteArrayOutputStream
import java.util.concurrent.ConcurrentHashMap
import kotlinx.coroutines.CompletableDeferred
import kotlinx.coroutines.delay
import kotlinx.coroutines.launch
import kotlinx.coroutines.withTimeoutOrNull

// Milliseconds.
private const val FIRST_ANSWER = 5000L
private const val PAUSE_AFTER_ANSWER = 200L
private const val LOOK_AGAIN = 20L
/** People have to confirm it, on the device too. */
private const val LONGEST_PAIRING = 60_000L

private class PairingFailed : CodedException("The device was not paired")

/** The application asks for all permissions before it comes here. */
@SuppressLint("MissingPermission")
class BluetoothModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()
  private val adapter: BluetoothAdapter?
    get() = (context.getSystemService(Context.BLUETOOTH_SERVICE) as BluetoothManager).adapter

  private val lines = Lines { adapter }
  private val pairings = ConcurrentHashMap<String, CompletableDeferred<Unit>>()

  private val receiver = object : BroadcastReceiver() {
    override fun onReceive(context: Context, intent: Intent) {
      @Suppress("DEPRECATION")
      val device = intent.getParcelableExtra<BluetoothDevice>(BluetoothDevice.EXTRA_DEVICE)
      when (intent.action) {
        BluetoothDevice.ACTION_FOUND -> if (device != null) ifAllowed { sendEvent("onFound", describe(device)) }
        BluetoothDevice.ACTION_BOND_STATE_CHANGED -> {
          if (device == null || device.bondState == BluetoothDevice.BOND_BONDING) return
          pairings.remove(device.address)?.complete(Unit)
          sendEvent("onDevices", mapOf("devices" to pairedDevices()))
        }
        BluetoothDevice.ACTION_ACL_DISCONNECTED -> if (device != null)
          appContext.backgroundCoroutineScope.launch { lines.endAfterUse(device.address) }
        else -> sendEvent("onAdapterState", mapOf("state" to adapterState()))
      }
    }
  }

  override fun definition() = ModuleDefinition {
    Name("KevraBluetooth")

    Events("onAdapterState", "onDevices", "onFound")

    OnCreate {
      val actions = IntentFilter(BluetoothAdapter.ACTION_STATE_CHANGED)
      actions.addAction(BluetoothDevice.ACTION_FOUND)
      actions.addAction(BluetoothDevice.ACTION_BOND_STATE_CHANGED)
      actions.addAction(BluetoothDevice.ACTION_ACL_DISCONNECTED)
      ContextCompat.registerReceiver(context, receiver, actions, ContextCompat.RECEIVER_EXPORTED)
    }

    OnDestroy {
      context.unregisterReceiver(receiver)
      lines.endAll()
    }

    AsyncFunction("getAdapterState") { adapterState() }

    AsyncFunction("getDevices") { pairedDevices() }

    AsyncFunction("discover") Coroutine { milliseconds: Int ->
      adapter?.startDiscovery()
      try {
        delay(milliseconds.toLong())
      } finally {
        adapter?.cancelDiscovery()
      }
    }

    AsyncFunction("exchange") Coroutine { id: String, text: String ->
      lines.use(id) { line ->
        val input = line.inputStream
        // Drops bytes that are left from the answer to an earlier question.
        while (input.available() > 0) input.skip(input.available().toLong())
        line.outputStream.write(Base64.decode(text, Base64.DEFAULT))
        line.outputStream.flush()
        val answer = ByteArrayOutputStream()
        var end = System.nanoTime() + FIRST_ANSWER * 1_000_000L
        while (System.nanoTime() < end) {
          val count = input.available()
          if (count == 0) {
            delay(LOOK_AGAIN)
            continue
          }
          val bytes = ByteArray(count)
          answer.write(bytes, 0, input.read(bytes))
          end = System.nanoTime() + PAUSE_AFTER_ANSWER * 1_000_000L
        }
        Base64.encodeToString(answer.toByteArray(), Base64.NO_WRAP)
      }
    }

    AsyncFunction("connect") Coroutine { id: String -> lines.use(id) {} }

    AsyncFunction("disconnect") { id: String -> lines.end(id) }

    AsyncFunction("pair") Coroutine { id: String ->
      val device = adapter?.getRemoteDevice(id) ?: throw PairingFailed()
      if (device.bondState != BluetoothDevice.BOND_BONDED) {
        val end = pairings.getOrPut(id) { CompletableDeferred() }
        // Waits with a time limit, since the system reports no result when Bluetooth is switched off meanwhile.
        if (device.bondState == BluetoothDevice.BOND_BONDING || device.createBond())
          withTimeoutOrNull(LONGEST_PAIRING) { end.await() }
        pairings.remove(id, end)
        if (device.bondState != BluetoothDevice.BOND_BONDED) throw PairingFailed()
      }
    }
  }

  private fun adapterState(): String {
    val state = adapter?.state
    return when {
      state == null -> "UNINITIALIZED"
      state != BluetoothAdapter.STATE_ON -> "OFF"
      ifAllowed { adapter?.isDiscovering } == true -> "SCANNING"
      else -> "ON"
    }
  }

  /**
   * Ignores a missing permission. These functions are also called by events of the system, which come before people
   * have granted it, and an error would end the application.
   */
  private fun <Result> ifAllowed(ask: () -> Result): Result? =
    try {
      ask()
    } catch (_: SecurityException) {
      null
    }

  private fun describe(device: BluetoothDevice): Map<String, Any?> = mapOf(
    "deviceUuid" to device.address,
    "name" to device.name,
    "isPaired" to (device.bondState == BluetoothDevice.BOND_BONDED)
  )

  private fun pairedDevices(): List<Map<String, Any?>> =
    adapter?.bondedDevices.orEmpty().map { describe(it) }
}
