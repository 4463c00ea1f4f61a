import type { ComponentType, Ref } from "react";

export interface ScriptPageControls {
  /** Runs a script in the page. It answers with `ReactNativeWebView.postMessage(text)`. */
  inject(script: string): void;
  /** Puts a fresh page in its place. */
  restart(): void;
}

interface ScriptPageProps {
  /** There from the first drawing on: scripts wait until the page can take them. */
  readonly ref: Ref<ScriptPageControls>;
  readonly onMessage: (text: string) => void;
  readonly onError: (event: unknown) => void;
}

/** An empty web page that nobody sees. What runs there reaches nothing of the application. */
export type ScriptPage = ComponentType<ScriptPageProps>;
