/*
 * Builds the list of modes for a scene from either the usual modes or the named ones, and passes
 * the whole chosen option, name and value, to the caller's callback.
 */
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { hasNamedModes, namedModes, sceneModes } from '../../colour/sceneModes';
import { OptionList } from '../../common/options/OptionList';
import type { Option, OptionTable } from '../../common/options/optionTable';

/** Scenes don't offer the named modes beyond it. */
const LAST_NAMED_MODE = 16;

function modes(): Option[] {
  const usual = sceneModes.map(({ text }, value) => ({ name: I18n.t(text), value }));
  if (!hasNamedModes()) return usual;
  const named = namedModes().filter(({ key }) => key <= LAST_NAMED_MODE);
  // Value 0 keeps its usual entry; a named mode with key 16 is still offered, one with 17 is not.
  return [usual[0], ...named.map(({ key, name }) => ({ name, value: key }))];
}

/** Chooses the mode that a desk lamp takes in a scene. */
export class SelectSceneMode extends OptionList<Routes['SelectSceneMode']> {
  protected describe(): OptionTable {
    return { title: this.params.title, options: modes(), value: this.params.mode, optional: true };
  }

  protected answer(mode: Option) {
    this.params.callback(mode);
  }
}
