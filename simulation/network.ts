import type { Chance } from "../app/platform/random/chance";
import type { Secrets } from "../app/testing/secrets";

interface Parcel {
  readonly owner: object;
  readonly name: string;
  readonly deliver: () => Promise<void>;
  readonly lose: () => void;
}

/**
 * Holds requests and answers back until the simulation delivers or loses them, so that they can overtake each other,
 * get lost, or reach a device that is no longer there.
 */
export class Network {
  private parcels: Parcel[] = [];

  constructor(
    private readonly server: string,
    /** Learns the secrets in all requests and answers, which no log may contain. */
    private readonly secrets: Secrets,
  ) {}

  get waiting(): number {
    return this.parcels.length;
  }

  /** Gives a device's application its `fetch`. */
  fetchFor(owner: object): typeof fetch {
    return (input, init = {}) =>
      new Promise<Response>((resolve, reject) => {
        const { signal, ...request } = init;
        const { pathname: name, search } = new URL(new Request(input).url);
        const send = (parcel: Omit<Parcel, "owner">) => {
          const sent = { ...parcel, owner };
          this.parcels.push(sent);
          signal?.addEventListener("abort", () => {
            this.take(sent);
            reject(signal.reason as Error);
          });
        };
        const lose = () => reject(new TypeError("Nothing came back"));
        const deliver = async () => {
          const answer = await fetch(this.server + name + search, request);
          const text = await answer.text();
          this.secrets.note(request.headers, request.body);
          this.secrets.note(answer.headers, text);
          const ready = new Response(text, answer);
          send({ name: `answer of ${name}`, lose, deliver: async () => resolve(ready) });
        };
        send({ name: `request ${name}`, lose, deliver });
      });
  }

  /** Sends a device something that it hasn't asked for. */
  send(owner: object, name: string, deliver: () => Promise<void>): void {
    this.parcels.push({ owner, name, deliver, lose: () => {} });
  }

  async deliverOne(chance: Chance): Promise<string> {
    const parcel = this.take(chance.pick(this.parcels));
    await parcel?.deliver();
    return `delivers ${parcel?.name}`;
  }

  loseOne(chance: Chance): string {
    const parcel = this.take(chance.pick(this.parcels));
    parcel?.lose();
    return `loses ${parcel?.name}`;
  }

  /** Forgets a device whose process has ended. Its requests may still arrive, but nobody waits for the answers. */
  async forget(owner: object, chance: Chance): Promise<void> {
    const own = this.parcels.filter((parcel) => parcel.owner === owner);
    for (const parcel of own) {
      this.take(parcel);
      if (chance.happens(0.5)) await parcel.deliver();
    }
    this.parcels = this.parcels.filter((parcel) => parcel.owner !== owner);
  }

  private take(parcel: Parcel | undefined): Parcel | undefined {
    const at = parcel ? this.parcels.indexOf(parcel) : -1;
    return at < 0 ? undefined : this.parcels.splice(at, 1)[0];
  }
}
