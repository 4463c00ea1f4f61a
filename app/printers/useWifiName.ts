import { useEffect, useState } from "react";
import { useCheckPermission } from "../device/geofence/useCheckPermission";
import { network } from "../platform/network";

/** The name of this device's Wi-Fi network, or null while it isn't known. */
export const useWifiName = (): string | null => {
  const [name, setName] = useState<string | null>(null);
  // People may give the permission in the system's settings and come back.
  const permission = useCheckPermission("LOCATION");
  useEffect(() => void network.wifiName().then(setName, () => undefined), [permission]);
  return name;
};
