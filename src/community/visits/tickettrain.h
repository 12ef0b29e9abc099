// Makes `APP->train`: the ticket that is torn for a visit, and the train that runs while the community is asked.
#pragma once
#include <memory>
#include "app/train.h"

std::shared_ptr<loadingTrain> makeTicketTrain();
