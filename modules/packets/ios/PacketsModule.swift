import ExpoModulesCore
import Foundation

/// The answer of a printer takes some hundred bytes.
private let largestAnswer = 4096

internal struct Packet: Record {
  @Field var address: String = ""
  @Field var port: Int = 0
  /// Base64.
  @Field var data: String = ""
  @Field var isBroadcast: Bool = false
  @Field var reusesAddress: Bool = false
}

internal final class PacketNotSentException: GenericException<Int32> {
  override var reason: String {
    "The packet could not be sent: error \(param)"
  }
}

/// Apple has to grant the application the multicast entitlement. Without it the system sends nothing to all devices.
public final class PacketsModule: Module {
  public func definition() -> ModuleDefinition {
    Name("KevraPackets")

    Events("onAnswer")

    AsyncFunction("ask") { (id: Int, packet: Packet, milliseconds: Int, promise: Promise) in
      DispatchQueue.global().async {
        do {
          try self.ask(packet, for: milliseconds) { answer in
            self.sendEvent("onAnswer", ["id": id, "data": answer.base64EncodedString()])
          }
          promise.resolve()
        } catch {
          promise.reject(error)
        }
      }
    }
  }

  private func ask(_ packet: Packet, for milliseconds: Int, onAnswer: (Data) -> Void) throws {
    var target = sockaddr_in()
    guard let port = in_port_t(exactly: packet.port), inet_pton(AF_INET, packet.address, &target.sin_addr) == 1 else {
      throw PacketNotSentException(EINVAL)
    }
    target.sin_len = UInt8(MemoryLayout<sockaddr_in>.size)
    target.sin_family = sa_family_t(AF_INET)
    target.sin_port = port.bigEndian

    let descriptor = socket(AF_INET, SOCK_DGRAM, IPPROTO_UDP)
    guard descriptor >= 0 else { throw PacketNotSentException(errno) }
    defer { close(descriptor) }

    var on: Int32 = 1
    let size = socklen_t(MemoryLayout<Int32>.size)
    if packet.isBroadcast { setsockopt(descriptor, SOL_SOCKET, SO_BROADCAST, &on, size) }
    if packet.reusesAddress { setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &on, size) }

    let bytes = [UInt8](Data(base64Encoded: packet.data) ?? Data())
    let sent = withUnsafePointer(to: &target) { pointer in
      pointer.withMemoryRebound(to: sockaddr.self, capacity: 1) { address in
        sendto(descriptor, bytes, bytes.count, 0, address, socklen_t(MemoryLayout<sockaddr_in>.size))
      }
    }
    guard sent == bytes.count else { throw PacketNotSentException(errno) }

    // People may set the clock meanwhile, but not the time since the device has started.
    let end = ProcessInfo.processInfo.systemUptime + Double(milliseconds) / 1000
    var answer = [UInt8](repeating: 0, count: largestAnswer)
    while true {
      let left = Int32(clamping: Int((end - ProcessInfo.processInfo.systemUptime) * 1000))
      var waiting = pollfd(fd: descriptor, events: Int16(POLLIN), revents: 0)
      // A negative time would wait for ever.
      guard left > 0, poll(&waiting, 1, left) > 0 else { return }
      let length = recv(descriptor, &answer, answer.count, MSG_DONTWAIT)
      if length > 0 { onAnswer(Data(answer[0..<length])) }
    }
  }
}
