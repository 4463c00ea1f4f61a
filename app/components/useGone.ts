import { useEffect, useState } from "react";

/** Gives a promise that ends with the component, also for whoever asks only then. */
export const useGone = (): Promise<void> => {
  const [{ gone, tell }] = useState(() => {
    let tell = () => {};
    const gone = new Promise<void>((resolve) => (tell = resolve));
    return { gone, tell };
  });
  useEffect(() => tell, [tell]);
  return gone;
};
