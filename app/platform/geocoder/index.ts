import type { Geocoder, Place } from "./types";

export type * from "./types";

declare const __GEOCODER_URL__: string | undefined;
declare const __SERVER_URL__: string | undefined;

/** Browsers know no addresses. A build names a service that does; the local server has one. */
const getAddress = (): string => {
  if (typeof __GEOCODER_URL__ === "string" && __GEOCODER_URL__ !== "") return __GEOCODER_URL__;
  return `${typeof __SERVER_URL__ === "string" ? __SERVER_URL__ : ""}/geocoder`;
};

const NOT_FOUND = 404;

export const geocoder: Geocoder = {
  async find(address) {
    const answer = await fetch(`${getAddress()}?address=${encodeURIComponent(address)}`);
    if (answer.status === NOT_FOUND) return null;
    if (!answer.ok) throw new Error(`The geocoder answered ${answer.status}`);
    return (await answer.json()) as Place;
  },
};
