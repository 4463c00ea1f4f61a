import {
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { hex } from "../hex";
import { random } from "../random";
import { BLANK_URL, type PageSource, type PageViewProps } from "./types";

export * from "./types";

/** Few sites let themselves be shown in a frame. */
export const showsOtherSites = false;

/** A document given as text has no origin, so its scripts reach nothing of the application. */
const SANDBOX = "allow-forms allow-popups allow-popups-to-escape-sandbox allow-downloads";

const getSandbox = ({ uri }: PageSource, javaScriptEnabled: boolean): string =>
  [
    SANDBOX,
    // A document given as text always has a script of ours, and forbids its own where they aren't to run.
    (javaScriptEnabled || !uri) && "allow-scripts",
    // Another site may use its own cookies. A page of our own site would reach into the application with them.
    uri?.startsWith("http") && new URL(uri).origin !== location.origin && "allow-same-origin",
  ]
    .filter(Boolean)
    .join(" ");

/** What a frame calls a document that it was given as text. */
const DOCUMENT = "about:srcdoc";

const TOUCHED = "touched";

/** Nobody outside a frame notices a touch in it, and whoever reads there would count as gone. */
const TELL_TOUCHES = `for (const type of ["pointerdown", "wheel", "keydown"])
  addEventListener(type, () => parent.postMessage("${TOUCHED}", "*"), { capture: true, passive: true });`;

/** On a kiosk nobody gets out of a tab. A window has a button to close it. */
const OPEN_WINDOWS = `addEventListener("click", (event) => {
  const link = event.target.closest("a[target=_blank][href^=http]");
  if (!link || !matchMedia("(display-mode: fullscreen)").matches) return;
  event.preventDefault();
  open(link.href, "_blank", "popup,noopener,noreferrer");
});`;

/** Most sites refuse to be shown in a frame, so that links to them open beside the application. */
const toDocument = (html: string, script: string | undefined, javaScriptEnabled: boolean) => {
  const page = new DOMParser().parseFromString(html, "text/html");
  for (const link of page.querySelectorAll("a[href]"))
    if (/^(https?|mailto|tel):/i.test(link.getAttribute("href") ?? "")) link.setAttribute("target", "_blank");
  // Otherwise a link to a place in the document would load the application into the frame.
  if (!page.querySelector("base[href]"))
    page.head.prepend(Object.assign(page.createElement("base"), { href: DOCUMENT }));
  const nonce = hex(random.bytes(16));
  const policy = `<meta http-equiv="Content-Security-Policy" content="script-src 'nonce-${nonce}'">`;
  page.head.insertAdjacentHTML(
    "afterbegin",
    `${javaScriptEnabled ? "" : policy}<script nonce="${nonce}">${TELL_TOUCHES}${OPEN_WINDOWS}</script>`,
  );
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
  const frame = useRef<HTMLIFrameElement>(null);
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

  useEffect(() => {
    const receive = ({ source: sender, data }: MessageEvent<unknown>) => {
      if (data !== TOUCHED || sender !== frame.current?.contentWindow) return;
      // Goes on from here as if the frame were a part of the screen.
      frame.current.dispatchEvent(new WheelEvent("wheel", { bubbles: true }));
    };
    addEventListener("message", receive);
    return () => removeEventListener("message", receive);
  }, []);

  const content = useMemo(
    () => (uri ? { title: "", src: uri } : toDocument(html ?? "", injectedJavaScript, javaScriptEnabled)),
    [uri, html, injectedJavaScript, javaScriptEnabled],
  );
  return (
    <iframe
      key={reloads}
      ref={frame}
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
