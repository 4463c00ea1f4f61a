import { useEffect, useState } from "react";
import { type PositionPermission, position } from "../../platform/position";

/** The permission to read the device's position. Null until it is known. */
export const useCheckPermission = (_kind: "LOCATION"): PositionPermission | null => {
  const [permission, setPermission] = useState<PositionPermission | null>(null);
  useEffect(() => position.subscribePermission(setPermission), []);
  return permission;
};
