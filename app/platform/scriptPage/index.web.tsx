import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import type { ScriptPage as Type } from "./types";

export type * from "./types";

/** As the page has no origin, scripts come and go as messages. */
const PAGE = `<html><body><script>
  window.ReactNativeWebView = { postMessage: (text) => parent.postMessage(text, "*") };
  addEventListener("message", ({ source, data }) => { if (source === parent) (0, eval)(data); });
  addEventListener("error", ({ message }) => parent.postMessage({ failure: message }, "*"));
</script></body></html>`;

export const ScriptPage: Type = ({ ref, onMessage, onError }) => {
  const frame = useRef<HTMLIFrameElement>(null);
  const [restarts, setRestarts] = useState(0);
  /** Scripts that were injected before the page had loaded. */
  const waiting = useRef<string[]>([]);
  const isLoaded = useRef(false);
  const post = (script: string) => frame.current?.contentWindow?.postMessage(script, "*");

  useImperativeHandle(ref, () => ({
    inject(script) {
      if (isLoaded.current) post(script);
      else waiting.current.push(script);
    },
    restart() {
      isLoaded.current = false;
      waiting.current = [];
      setRestarts((count) => count + 1);
    },
  }));

  const receive = useEffectEvent(({ source, data }: MessageEvent<unknown>) => {
    if (source !== frame.current?.contentWindow) return;
    if (typeof data === "string") onMessage(data);
    else onError(data);
  });
  useEffect(() => {
    addEventListener("message", receive);
    return () => removeEventListener("message", receive);
  }, []);

  return (
    <iframe
      key={restarts}
      ref={frame}
      hidden
      title="drawing"
      sandbox="allow-scripts"
      srcDoc={PAGE}
      onLoad={() => {
        isLoaded.current = true;
        waiting.current.splice(0).forEach(post);
      }}
    />
  );
};
