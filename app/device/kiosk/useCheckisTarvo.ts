import { useEffect, useState } from "react";
import { kiosk } from "../../platform/kiosk";

/** Whether this is a kiosk tablet; null until that is known. */
export const useCheckisTarvo = (): boolean | null => {
  const [isKiosk, setIsKiosk] = useState<boolean | null>(null);
  useEffect(() => {
    kiosk.isPresent().then(setIsKiosk, () => setIsKiosk(false));
  }, []);
  return isKiosk;
};
