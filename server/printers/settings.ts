import { LATEST_PRINTER_FIRMWARE } from "../../app/core/equipment";
import { uptimeAnswer } from "./answers";
import type { PrinterModel } from "./model";

/** The settings and facts that a printer can be asked for, by their names. */
export const factorySettings = ({ model, dpi, serial, address, paper, hasCutter }: PrinterModel) =>
  new Map<string, string>([
    ["appl.name", LATEST_PRINTER_FIRMWARE],
    ["device.product_name", model],
    ["device.friendly_name", serial],
    ["device.unique_id", serial],
    ["device.uptime", uptimeAnswer(0)],
    ["device.cutter_installed", hasCutter ? "yes" : "no"],
    ["head.resolution.in_dpi", String(dpi)],
    ["ezpl.print_width", String(Math.floor(paper.width * dpi))],
    ["ezpl.media_type", paper.height ? "gap/notch" : "continuous"],
    ["ezpl.head_close_action", "feed"],
    ["ezpl.power_up_action", "no motion"],
    ["media.printmode", "tear off"],
    ["media.speed", "4.0"],
    ["print.tone", "20.0"],
    ["zpl.label_length", String(Math.floor((paper.height ?? paper.width) * dpi))],
    ["zpl.label_length_always", "no"],
    ["ip.active_network", "wireless"],
    ["ip.port", "9100"],
    ["ip.port_alternate", "6101"],
    ["ip.mirror.server", ""],
    ["ip.mirror.path", ""],
    ["ip.mirror.last_error", "0"],
    ["wlan.ip.addr", address],
    ["wlan.essid", "Kitchen"],
    ["wlan.signal_strength", "78"],
    ["wlan.country_code", "usa/canada"],
    ["wlan.international_mode", "off"],
    ["wlan.allowed_band", "all"],
    ["bluetooth.discoverable", "on"],
    ["bluetooth.enable_reconnect", "on"],
    ["odometer.total_print_length", "1204 INCHES, 3058 CENTIMETERS"],
  ]);
