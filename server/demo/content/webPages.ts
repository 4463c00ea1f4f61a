import { type DemoDocument, list, page, steps } from "./library";

/** Each page by the last part of its address. */
export const demoPages: Readonly<Record<string, DemoDocument>> = {
  // Help articles
  "location-codes": page(
    "Find the code of your location",
    "<p>Every location has a code. It connects a new device once.</p>",
    steps(
      "On a device that is connected already, open Settings, then About.",
      "Tap the QR code, or read out the letters below it.",
      "Scan it with the new device, or type it there.",
    ),
    "<p>Nobody has a device yet? Your manager got the code by e-mail when the location was set up.</p>",
  ),
  "recommended-devices": page(
    "Which tablet to buy",
    "<p>Any tablet of the last four years is fast enough.</p>",
    list(
      "Android 12 or later, or iPadOS 17 or later",
      "4 GB of memory, 32 GB of storage",
      "A case that can be wiped clean",
    ),
  ),
  "bluetooth-gateway": page(
    "Set up a Bluetooth gateway",
    steps(
      "Plug the gateway in, at most 30 feet from its sensors.",
      "Wait until its light is blue.",
      "Open Sensors, Gateways on the tablet and follow the steps. Have the password of the Wi-Fi ready.",
    ),
    "<p>Does the light stay red? Hold its button for ten seconds and start again.</p>",
  ),
  "lorawan-gateway": page(
    "Set up a LoRaWAN gateway",
    steps(
      "Connect the gateway to your router with the cable that came with it.",
      "Plug it in and wait until its light is green.",
      "It appears under Sensors, Gateways within ten minutes.",
    ),
  ),
  "close-the-app": page(
    "Close Kevra and open it again",
    "<p>Nothing that was entered is lost.</p>",
    steps(
      "On a tablet or phone, swipe up from the bottom and hold, until all open apps are shown.",
      "Swipe Kevra up and away. In a browser, close its window.",
      "Open Kevra again.",
    ),
  ),
  "restart-the-device": page(
    "Restart an iPad or iPhone",
    steps(
      "Hold the top button and one of the volume buttons until a slider appears.",
      "Drag the slider and wait until the screen is dark.",
      "Hold the top button until the logo appears.",
    ),
  ),
  "printer-factory-reset": page(
    "Reset a label printer",
    steps(
      "Turn the printer off.",
      "Hold its feed and pause buttons while you turn it on.",
      "Let go when all lights have come on. The printer restarts by itself.",
    ),
    "<p>It has to be set up again afterwards.</p>",
  ),
  "printer-setup": page(
    "Set up a label printer",
    steps(
      "Load labels, close the lid and turn the printer on.",
      "Connect it with its USB cable, or have the password of the Wi-Fi ready.",
      "Open Settings, Printers on the tablet and follow the steps.",
    ),
  ),
  "printer-troubleshooting": page(
    "The printer does not print",
    list(
      "A red light: it has no labels, or its lid is open.",
      "A yellow light: it is paused. Press the pause button.",
      "No light: it has no power. Try another socket.",
      "Blank labels: the roll is the wrong way round. The print side faces up.",
    ),
  ),

  // Other companies' sites
  "order-produce": page(
    "Harbor Produce",
    "<p>Order until 22:00, delivery from 6:00.</p>",
    list("Plum tomatoes, 25 lb", "Leeks, 10 lb", "Fingerling potatoes, 20 lb", "Baby arugula, 4 lb"),
  ),
  "guest-reviews": page(
    "What guests say",
    "<blockquote>Best chowder north of Boston. The halibut was perfect.</blockquote>",
    "<blockquote>Busy on a Friday, but worth the wait.</blockquote>",
  ),
  "pay-stubs": page("Payroll", "<p>Sign in with your employee number to see your pay stubs.</p>"),
};
