/** Browsers can't look into the local network. */
export const findServices = (_type: string, _protocol: string, _found: (host: string) => void) => () => {};
