import type { ComponentType, Ref } from "react";

/** An address, or a document as text. */
export interface PageSource {
  readonly uri?: string | null;
  readonly html?: string | null;
}

const OF_A_PAGE = /^(https?:\/\/|data:|\/(?![/\\]))/i;

/** "javascript:" would run inside the application, and "file:" read what it stores. A path is one of our own server. */
export const checkIsPageAddress = (address: string): boolean => {
  try {
    // `URL` throws for an address that leads nowhere.
    const { href } = new URL(address, "https://own.example");
    return href !== "" && OF_A_PAGE.test(address);
  } catch {
    return false;
  }
};

/** A message for the pages of one site alone. They hear it as a "message" event whose `data` are these values. */
export interface PageMessage {
  /** As in "https://app.example". */
  readonly origin: string;
  readonly values: Readonly<Record<string, string>>;
}

/** What a page view reports while it shows a document given as text. */
export const BLANK_URL = "about:blank";

/** Where a page view is. */
export interface PageState {
  /** Empty where the platform cannot tell. */
  readonly url: string;
  readonly title: string;
  readonly loading: boolean;
  readonly canGoBack: boolean;
  readonly canGoForward: boolean;
}

export interface PageControls {
  goBack(): void;
  goForward(): void;
  reload(): void;
}

export interface PageViewProps {
  readonly ref?: Ref<PageControls>;
  readonly source: PageSource;
  /** Names the page to those who cannot see it. */
  readonly accessibilityLabel: string;
  /** Whether the page's scripts run. They do if nothing is said. */
  readonly javaScriptEnabled?: boolean;
  /** Runs in the page after each load. In a browser only in a document given as text: other sites let nobody in. */
  readonly injectedJavaScript?: string;
  /** Sent to the page after each load. */
  readonly message?: PageMessage;
  readonly onNavigationStateChange: (state: PageState) => void;
  /** A page begins to load, or has ended. */
  readonly onLoad: (load: Pick<PageState, "loading" | "title">) => void;
  /** There is no page to show. A browser notices only that it has no connection. */
  readonly onError: () => void;
}

/** Shows a web page and fills its place with it. */
export type PageView = ComponentType<PageViewProps>;
