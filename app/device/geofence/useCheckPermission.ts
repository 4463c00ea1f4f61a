import { useEffect, useState } from "react";
import { type PositionPermission, position } from "../../platform/position";

/** Whether people let the application know that. Null before it is known. */
export const useCheckPermission = (_kind: "LOCATION"): PositionPermission | null => {
  const [permission, setPermission] = useState<PositionPermission | null>(null);
  useEffect(() => position.subscribePermission(setPermission), []);
  return permission;
};
