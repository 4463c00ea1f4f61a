import { useEffect, useRef } from "react";

/** Whether a component is still drawn, for work that ends after somebody may have left. */
export const useIsThere = (): (() => boolean) => {
  const isThere = useRef(true);
  useEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  return () => isThere.current;
};
