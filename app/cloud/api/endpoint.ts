import type { Shape } from '../../platform/shapes';
import type { CloudServer } from '../cloudHome';
import { ajax } from '../RestClient';
import { address, type Method } from '../request';

type Names<Path extends string> = Path extends `${string}/:${infer Rest}`
  ? Rest extends `${infer Name}/${infer Tail}`
    ? Name | Names<`/${Tail}`>
    : Rest
  : never;

/** What stands for the `:names` of a path. */
type Values<Path extends string> = Record<Names<Path>, string | number>;

const PLACEHOLDER = /\/:(\w+)/g;
/** Empty, or dots that would lead up the path. */
const NO_SEGMENT = /\/\.{0,2}(\/|$)/;

const filled = (path: string, values: Record<string, string | number>) =>
  path.replace(PLACEHOLDER, (_, name) => address`/${values[name]}`);

/**
 * One call of the API server v5: it takes the values of its path, then the query of a GET or the body of the others, and
 * the server if it isn't the current one.
 */
export const endpoint =
  <Path extends string, Fields>(method: Method, path: Path, reply?: Shape<Fields>) =>
  async (values = {} as Values<Path>, data?: object, server?: CloudServer) => {
    const resource = filled(path, values);
    // A home that the cloud doesn't know has no uid, and without one the path would name something else.
    return NO_SEGMENT.test(resource) ? undefined : ajax(method, resource, data, reply, server);
  };

/** The same with one record for both: what the path has taken from it isn't sent again. */
export const recordEndpoint =
  <Path extends string, Fields>(method: Method, path: Path, reply?: Shape<Fields>) =>
  (record?: Values<Path> & Record<string, unknown>) => {
    const names = [...path.matchAll(PLACEHOLDER)].map(([, name]) => name);
    const data = record && Object.fromEntries(Object.entries(record).filter(([name]) => !names.includes(name)));
    return endpoint(method, path, reply)(record, data);
  };
