import * as v from 'valibot';
import { emptyRecords, type Records } from './records';
import { Answer, bodyOf, json, match, type Notice, Refusal, type Request, type Routes, refuse } from './route';
import { accountServer } from './servers/accountServer';
import { configServer } from './servers/configServer';
import { firmwareServer } from './servers/firmwareServer';
import { homeServer } from './servers/homeServer';
import { pages } from './servers/pages';
import { schoolServer } from './servers/schoolServer';
import { sharedNetworks } from './servers/sharedNetworks';
import { themeServer } from './servers/themeServer';

/** The paths of the servers don't overlap, so that one address serves for all. */
const servers: Routes = {
  ...configServer,
  ...themeServer,
  ...firmwareServer,
  ...sharedNetworks,
  ...accountServer,
  ...homeServer,
  ...schoolServer,
  ...pages,
};

/** No answer at all, an HTTP status, or a refusal with this text. */
const Fault = v.union([v.literal('silent'), v.number(), v.object({ error: v.string() })]);
type Fault = v.InferOutput<typeof Fault>;

/** What the servers know and answer. It has no sockets of its own: `listen` gives it those. */
export class Cloud {
  /** By a part of the method and path that they are for: "PUT /v4/homeScene", "/groups", or "" for everything. */
  faults: Record<string, Fault> = {};
  onNotice = (_notice: Notice) => {};

  private readonly controls: Routes = {
    'GET /dev/records': () => this.records,
    'PUT /dev/faults': call => {
      this.faults = bodyOf(call, { faults: v.record(v.string(), Fault) }).faults;
    },
  };

  constructor(public records: Records = emptyRecords()) {}

  /** Nothing, where the cloud was told to be silent. */
  answer(request: Request): Answer | undefined {
    const fault = this.faultOf(request);
    if (fault === 'silent') return undefined;
    try {
      if (typeof fault === 'number') refuse('failure', fault);
      if (fault) refuse(fault.error);
      const reply = this.route(request);
      return reply instanceof Answer ? reply : json(reply ?? {});
    } catch (error) {
      if (error instanceof Refusal) return json({ result: false, error: error.message }, {}, error.status);
      if (error instanceof URIError) return json({ result: false, error: 'malformed: path' }, {}, 400);
      throw error;
    }
  }

  private faultOf({ method, url: { pathname } }: Request) {
    if (pathname.startsWith('/dev/')) return undefined;
    return Object.entries(this.faults).find(([part]) => `${method} ${pathname}`.includes(part))?.[1];
  }

  private route(request: Request) {
    for (const [route, answer] of Object.entries({ ...this.controls, ...servers })) {
      const params = match(route, request);
      if (params) return answer({ ...request, params, records: this.records, notify: this.onNotice });
    }
    refuse('no such resource', 404);
  }
}
