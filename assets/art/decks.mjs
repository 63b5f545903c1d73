// The starting decks: colour and emblem of their backs. Cards of a locked deck are grey with a padlock.
import { C, RANK } from './palette.mjs';
import { put } from './finish.mjs';
import { paw, trait } from './icons.mjs';
import { ITEM } from './items.mjs';
import { EVENT } from './events.mjs';
import { lock } from './hud.mjs';

const badge = k => put(0, 0, 1.5, trait(k));
const item = k => put(0, 0, 0.58, ITEM[k]());

export const DECKS = {
    firstlitter: [C.l_red, put(0, 4, 2.6, paw(C.l_red))],
    malldogs: [C.l_yellow, item('petshop')],
    misfits: [RANK[7], badge('Fleas')],
    goodytwoshampoos: [C.l_blue, item('shampoo')],
    overlykeen: [C.l_lime, item('stick')],
    yapbattle: [C.l_orange, badge('Barky')],
    thatsshowbiz: [C.l_pink, item('trophy')],
    manymoles: [C.l_brown, badge('Digs')],
    streethounds: [RANK[4], badge('Pack')],
    petrock: [C.l_grey, put(0, 0, 0.6, EVENT.rock1())],
    squeakyclean: [C.common, item('dogwash')],
    themeansofproduction: [C.d_red, item('bone')],
    pauper: [C.d_yellow, item('cheese')],
    gamesasaservice: [C.d_blue, item('doorbell')],
    chemtrails: [C.stinky, badge('Zoomy')],
    pedigree: [C.d_purple, badge('Royal')],
    caninecirclesofhell: [C.challenge_d_purple, put(0, 0, 0.6, EVENT.fullmoon())],
};
export const LOCKED = [C.d_grey, put(0, 4, 1.5, lock)];
