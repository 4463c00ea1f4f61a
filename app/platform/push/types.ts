/** A message to this device, on which somebody has tapped. */
export interface PushNotification {
  /** The data beside the texts. It comes from outside and may be anything. */
  readonly data: unknown;
  /** Some systems wait for the outcome before they let the application sleep again. */
  finish(result: "noData"): void;
}

export interface PushSettings {
  /** The public key of the server that sends, which browsers ask for. Empty where there is none. */
  readonly serverKey: string;
  /**
   * Called with the token by which the server reaches this device, after each permission, even if the token is the same
   * as before.
   */
  readonly onRegister: (registration: { readonly token: string }) => void;
  readonly onNotification: (notification: PushNotification) => void;
  /** Somebody has chosen one of the buttons that the notification offers. */
  readonly onAction: (notification: PushNotification) => void;
  readonly onRegistrationError: (error: unknown) => void;
}

interface PushPermissions {
  readonly alert: boolean;
  readonly badge: boolean;
  readonly sound: boolean;
}

export interface Push {
  /**
   * Called once, while the application loads. Asks for no permission, and reports the notification that launched the
   * application.
   */
  configure(settings: PushSettings): void;
  /** Asks the person if they have not decided yet, and registers the device. Fails where it may not ask by itself. */
  requestPermissions(permissions: PushPermissions): Promise<void>;
  /** For browsers, which let a page ask only after a tap. Null where the system asks, or nothing could come. */
  readonly inTap: AskInTap | null;
}

export interface AskInTap {
  /** What the person has decided so far. */
  permission(): "default" | "granted" | "denied";
  /** Asks the person. Fails when they agree, and messages still can't reach this device. */
  ask(): Promise<void>;
}
