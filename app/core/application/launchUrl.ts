import { links } from "../../platform/links";

let launchUrl: string | null = null;

/** Takes the address with which the application was started, to follow it. The platform gives it once. */
export const takeLaunchUrl = async (): Promise<string | null> => {
  const url = await links.launchUrl();
  launchUrl ??= url;
  return url;
};

/** The address with which the application was started, or null. */
export const getLaunchUrl = (): string | null => launchUrl;
