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

internal final class PortNotOpenException: GenericException<Int32> {
  override var reason: String {
    "The port could not be opened: error \(param)"
  }
}

/// Apple has to grant the application the multicast entitlement. Without it the system sends nothing to all devices.
public final class PacketsModule: Module {
  /// The ports that are open. Only this queue touches them.
  private var ports: [Int: DispatchSourceRead] = [:]
  private let queue = DispatchQueue(label: "app.kevra.packets")

  public func definition() -> ModuleDefinition {
    Name("KevraPackets")

    Events("onAnswer", "onArrival")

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

    AsyncFunction("open") { (id: Int, address: String, port: Int) in
      try self.open(id, at: self.socketAddress(address, port))
    }.runOnQueue(queue)

    AsyncFunction("send") { (id: Int, data: String, address: String, port: Int) in
      guard let source = self.ports[id] else { throw PacketNotSentException(EBADF) }
      let bytes = [UInt8](Data(base64Encoded: data) ?? Data())
      try self.send(bytes, from: Int32(source.handle), to: self.socketAddress(address, port))
    }.runOnQueue(queue)

    AsyncFunction("close") { (id: Int) in
      guard let port = self.ports.removeValue(forKey: id) else { return }
      port.cancel()
    }.runOnQueue(queue)

    OnDestroy {
      self.queue.sync {
        self.ports.values.forEach { $0.cancel() }
        self.ports.removeAll()
      }
    }
  }

  private func socketAddress(_ address: String, _ port: Int) throws -> sockaddr_in {
    var result = sockaddr_in()
    guard let port = in_port_t(exactly: port), inet_pton(AF_INET, address, &result.sin_addr) == 1 else {
      throw PacketNotSentException(EINVAL)
    }
    result.sin_len = UInt8(MemoryLayout<sockaddr_in>.size)
    result.sin_family = sa_family_t(AF_INET)
    result.sin_port = port.bigEndian
    return result
  }

  private func send(_ bytes: [UInt8], from descriptor: Int32, to target: sockaddr_in) throws {
    var target = target
    let sent = withUnsafePointer(to: &target) { pointer in
      pointer.withMemoryRebound(to: sockaddr.self, capacity: 1) { address in
        sendto(descriptor, bytes, bytes.count, 0, address, socklen_t(MemoryLayout<sockaddr_in>.size))
      }
    }
    guard sent == bytes.count else { throw PacketNotSentException(errno) }
  }

  private func open(_ id: Int, at own: sockaddr_in) throws {
    let descriptor = socket(AF_INET, SOCK_DGRAM, IPPROTO_UDP)
    guard descriptor >= 0 else { throw PortNotOpenException(errno) }
    var own = own
    let result = withUnsafePointer(to: &own) { pointer in
      pointer.withMemoryRebound(to: sockaddr.self, capacity: 1) { address in
        Darwin.bind(descriptor, address, socklen_t(MemoryLayout<sockaddr_in>.size))
      }
    }
    guard result == 0 else {
      let error = errno
      close(descriptor)
      throw PortNotOpenException(error)
    }
    let source = DispatchSource.makeReadSource(fileDescriptor: descriptor, queue: queue)
    source.setEventHandler { [weak self] in self?.receive(id, from: descriptor) }
    source.setCancelHandler { close(descriptor) }
    source.resume()
    ports[id] = source
  }

  private func receive(_ id: Int, from descriptor: Int32) {
    var packet = [UInt8](repeating: 0, count: largestAnswer)
    var sender = sockaddr_in()
    var size = socklen_t(MemoryLayout<sockaddr_in>.size)
    let length = withUnsafeMutablePointer(to: &sender) { pointer in
      pointer.withMemoryRebound(to: sockaddr.self, capacity: 1) { address in
        recvfrom(descriptor, &packet, packet.count, MSG_DONTWAIT, address, &size)
      }
    }
    guard length >= 0 else { return }
    var address = [CChar](repeating: 0, count: Int(INET_ADDRSTRLEN))
    inet_ntop(AF_INET, &sender.sin_addr, &address, socklen_t(INET_ADDRSTRLEN))
    sendEvent("onArrival", [
      "id": id,
      "data": Data(packet[0..<length]).base64EncodedString(),
      "address": String(cString: address),
      "port": Int(UInt16(bigEndian: sender.sin_port)),
    ])
  }

  private func ask(_ packet: Packet, for milliseconds: Int, onAnswer: (Data) -> Void) throws {
    let target = try socketAddress(packet.address, packet.port)
    let descriptor = socket(AF_INET, SOCK_DGRAM, IPPROTO_UDP)
    guard descriptor >= 0 else { throw PacketNotSentException(errno) }
    defer { close(descriptor) }

    var on: Int32 = 1
    let size = socklen_t(MemoryLayout<Int32>.size)
    if packet.isBroadcast { setsockopt(descriptor, SOL_SOCKET, SO_BROADCAST, &on, size) }
    if packet.reusesAddress { setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &on, size) }

    try send([UInt8](Data(base64Encoded: packet.data) ?? Data()), from: descriptor, to: target)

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
