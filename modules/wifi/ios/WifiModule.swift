import ExpoModulesCore
import NetworkExtension

/// Apple tells the name only to applications with the entitlement for it, while they may know the device's place.
public final class WifiModule: Module {
  public func definition() -> ModuleDefinition {
    Name("KevraWifi")

    AsyncFunction("getName") { (promise: Promise) in
      NEHotspotNetwork.fetchCurrent { network in
        promise.resolve(network?.ssid)
      }
    }

    AsyncFunction("isLocalNetworkAllowed") { () async throws -> Bool in
      try await isLocalNetworkAllowed()
    }
  }
}
