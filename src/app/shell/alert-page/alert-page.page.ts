import { Component } from '@angular/core';
import { AlertmodelComponent } from '../../ui/panels/alertmodel/alertmodel.component';

/** Says, for as long as it is open, that there is no connection. */
@Component({
  selector: 'app-alertpage',
  imports: [AlertmodelComponent],
  template: `
    <app-alertmodel
      img="assets/svgIcon/allvantu.svg"
      title="Problèmes de connexion internet"
      description="Absence de connexion internet Veuillez vérifier votre connexion et réssayer"
      button="Réssayer"
    />
  `,
  styles: `
    app-alertmodel {
      display: contents;
    }
  `,
})
export class AlertpagePage {}
