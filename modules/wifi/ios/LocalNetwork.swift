import dnssd
import Foundation
import Network

/// Also stands in the application's `NSBonjourServices`.
private let service = "_kevra._tcp"

/// Seconds. People take their time to decide. Without a network nothing ever answers.
private let longestWait = 60.0

/// The system doesn't tell whether people allow it. So the device offers a service, and looks for it in its network: it finds
/// it as soon as they do, and hears when they have refused.
func isLocalNetworkAllowed() async throws -> Bool {
  let listener = try NWListener(using: .tcp)
  listener.service = NWListener.Service(type: service)
  listener.newConnectionHandler = { $0.cancel() }
  let browser = NWBrowser(for: .bonjour(type: service, domain: nil), using: .tcp)
  defer {
    browser.cancel()
    listener.cancel()
  }

  let queue = DispatchQueue(label: "app.kevra.local-network")
  let answers = AsyncStream<Bool> { answers in
    browser.stateUpdateHandler = { state in
      if case .waiting(.dns(let code)) = state, code == DNSServiceErrorType(kDNSServiceErr_PolicyDenied) {
        answers.yield(false)
      }
      if case .failed = state { answers.finish() }
    }
    browser.browseResultsChangedHandler = { found, _ in
      if !found.isEmpty { answers.yield(true) }
    }
    queue.asyncAfter(deadline: .now() + longestWait) { answers.finish() }
  }
  listener.start(queue: queue)
  browser.start(queue: queue)
  for await isAllowed in answers { return isAllowed }
  throw URLError(.cannotConnectToHost)
}
