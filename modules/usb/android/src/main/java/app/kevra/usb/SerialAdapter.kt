package app.kevra.usb

import android.hardware.usb.UsbDeviceConnection
import java.nio.ByteBuffer
import java.nio.ByteOrder

private const val TIMEOUT = 1000

private const val TO_MAKER = 0x40
private const val FROM_MAKER = 0xC0
private const val MAKER_REQUEST = 1

private const val TO_LINE = 0x21
private const val SET_LINE_CODING = 0x20
private const val SET_CONTROL_LINES = 0x22
private const val READY = 3

/** The messages that start the adapter: values to read, and values to write with their index. */
private val START = listOf(
  0x8484 to null, 0x0404 to 0, 0x8484 to null, 0x8383 to null, 0x8484 to null, 0x0404 to 1,
  0x8484 to null, 0x8383 to null, 0 to 1, 1 to 0, 2 to 0x44,
  // Drops what came before anybody listened.
  8 to 0, 9 to 0
)

/** Eight bits, no parity, one stop bit. */
internal fun startAdapter(connection: UsbDeviceConnection, baudRate: Int) {
  for ((value, index) in START) {
    if (index == null) connection.controlTransfer(FROM_MAKER, MAKER_REQUEST, value, 0, ByteArray(1), 1, TIMEOUT)
    else connection.controlTransfer(TO_MAKER, MAKER_REQUEST, value, index, null, 0, TIMEOUT)
  }
  val coding = ByteBuffer.allocate(7).order(ByteOrder.LITTLE_ENDIAN).putInt(baudRate).put(0).put(0).put(8)
  connection.controlTransfer(TO_LINE, SET_LINE_CODING, 0, 0, coding.array(), 7, TIMEOUT)
  connection.controlTransfer(TO_LINE, SET_CONTROL_LINES, READY, 0, null, 0, TIMEOUT)
}
