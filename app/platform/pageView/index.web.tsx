import { useEffectEvent, useImperativeHandle, useLayoutEffect, useMemo, useRef, useState } from "react";
import { BLANK_URL, type PageSource, type PageViewProps } from "./types";

export * from "./types";

/** Few sites let themselves be shown in a frame. */
export const showsOtherSites = false;

/** A document given as text has no origin, so its scripts reach nothing of the application. */
const SANDBOX = "allow-forms allow-popups allow-popups-to-escape-sandbox allow-downloads";

const getSandbox = ({ uri }: PageSource, javaScriptEnabled: boolean): string =>
  [
    SANDBOX,
    javaScriptEnabled && "allow-scripts",
    // Another site may use its own cookies. A page of our own site would reach into the application with them.
    uri?.startsWith("http") && new URL(uri).origin !== location.origin && "allow-same-origin",
  ]
    .filter(Boolean)
    .join(" ");

/** What a frame calls a document that it was given as text. */
const DOCUMENT = "about:srcdoc";

/** Most sites refuse to be shown in a frame, so that links to them open beside the application. */
const toDocument = (html: string, script: string | undefined) => {
  const page = new DOMParser().parseFromString(html, "text/html");
  for (const link of page.querySelectorAll("a[href]"))
    if (/^(https?|mailto|tel):/i.test(link.getAttribute("href") ?? "")) link.setAttribute("target", "_blank");
  // Otherwise a link to a place in the document would load the application into the frame.
  if (!page.querySelector("base[href]"))
    page.head.prepend(Object.assign(page.createElement("base"), { href: DOCUMENT }));
  if (script) page.body.appendChild(page.createElement("script")).textContent = script;
  return { title: page.title, srcDoc: `<!doctype html>${page.documentElement.outerHTML}` };
};

/** Shows a page in a frame. A frame only reports that something was loaded, not what. */
export const PageView = ({
  ref,
  source,
  accessibilityLabel,
  javaScriptEnabled = true,
  injectedJavaScript,
  message,
  onNavigationStateChange,
  onLoad,
  onError,
}: PageViewProps) => {
  const { uri, html } = source;
  const loads = useRef(0);
  const [reloads, setReloads] = useState(0);
  useImperativeHandle(ref, () => ({
    // Does nothing: the frame's history is part of the application's own, which must not go back.
    goBack: () => {},
    goForward: () => {},
    reload: () => setReloads((count) => count + 1),
  }));

  const begin = useEffectEvent(() => {
    loads.current = 0;
    if (uri && !uri.startsWith("data:") && !navigator.onLine) onError();
    else onLoad({ loading: true, title: "" });
  });
  // A layout effect runs before the frame can tell that it has loaded.
  useLayoutEffect(() => begin(), [uri, html, reloads]);

  const content = useMemo(
    () => (uri ? { title: "", src: uri } : toDocument(html ?? "", injectedJavaScript)),
    [uri, html, injectedJavaScript],
  );
  return (
    <iframe
      key={reloads}
      {...content}
      title={accessibilityLabel}
      sandbox={getSandbox(source, javaScriptEnabled)}
      style={{ position: "absolute", inset: 0, width: "100%", height: "100%", border: 0 }}
      onLoad={({ currentTarget }) => {
        // The browser keeps it from pages of any other origin.
        if (message) currentTarget.contentWindow?.postMessage(message.values, message.origin);
        loads.current += 1;
        // The second load is a page to which somebody went inside the frame. Only the first one's address is known.
        const isSource = loads.current === 1;
        const url = isSource ? (uri ?? BLANK_URL) : "";
        const state = { url, title: isSource ? content.title : "", loading: false };
        onNavigationStateChange({ ...state, canGoBack: false, canGoForward: false });
        onLoad(state);
      }}
    />
  );
};
