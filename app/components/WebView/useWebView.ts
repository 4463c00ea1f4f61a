import { openOrTell } from "../openOrTell";
import { usePromisePortal } from "../portal/PromisePortal";
import { useStable } from "../useStable";

/** Gives the function that shows a page above the application. Without a title it is one of our help. */
export const useWebView = (): ((uri: string, title?: string) => void) => {
  const { showPortal } = usePromisePortal();
  return useStable((uri: string, title?: string) => {
    void openOrTell(async () => {
      const { WebViewPortal } = await import("./WebViewPortal");
      showPortal(WebViewPortal, { uri, title });
    });
  });
};
